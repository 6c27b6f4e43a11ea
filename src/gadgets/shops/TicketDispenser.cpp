#include "gadgets/shops/TicketDispenser.h"

#include "engine/tween/TransformTweens.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kSecondsPerTicket = 0.6f;
/// Where a ticket rests, seen from the slot.
constexpr float kTicketEndY = -0.2f;

void TicketDispenser::OnStart() {
    if (leftClickable) leftClickable->onPointerTap.Add(this, &TicketDispenser::DecrementCounter);
    if (rightClickable) rightClickable->onPointerTap.Add(this, &TicketDispenser::IncrementCounter);
    if (spawnerClickable) spawnerClickable->onPointerTap.Add(this, &TicketDispenser::SpawnTickets);
    if (holdingSimpleSpawner) holdingSimpleSpawner->OnItemSpawned.Add(this, &TicketDispenser::ItemSpawned);
    for (Draggable* ticket : GetGameObject().GetComponentsInChildren<Draggable>()) Land(*ticket);
    SetPrinting(false);
    SetCounter(0);
}

void TicketDispenser::SetCounter(int counter) {
    _ticketCounter = counter;
    if (textMesh) textMesh->SetText(std::to_string(counter));
}

void TicketDispenser::SetPrinting(bool isPrinting) {
    for (const Ref<Clickable>& button : Live(leftClickable, rightClickable, spawnerClickable))
        button->SetEnabled(!isPrinting);
    if (disabledCheckButtonSpriteRender) disabledCheckButtonSpriteRender->SetEnabled(isPrinting);
}

Routine TicketDispenser::SpawnWithDelay() {
    SetPrinting(true);
    for (int left = _ticketCounter; left > 0; --left) {
        if (holdingSimpleSpawner) holdingSimpleSpawner->SpawnItem();
        co_await Seconds{kSecondsPerTicket};
        SetCounter(left - 1);
    }
    SetPrinting(false);
}

// Tickets ------------------------------------------------------------------------------------------------------------

void TicketDispenser::ItemSpawned(GameObject* object) {
    auto* ticket = object ? object->GetComponent<Draggable>() : nullptr;
    if (!ticket || !ticket->draggableCollider) return;
    ticket->draggableCollider->SetEnabled(false);
    TweenLocalY(ticket->GetTransform(), kTicketEndY, kSecondsPerTicket).OnComplete(ticket, [ticket] {
        EnableDraggableCollider(*ticket);
    });
}

void TicketDispenser::EnableDraggableCollider(Draggable& ticket) {
    if (ticket.draggableCollider) ticket.draggableCollider->SetEnabled(true);
}

void TicketDispenser::Land(Draggable& ticket) {
    KillTweens(ticket.GetTransform());
    ticket.GetTransform().SetLocalPosition({0, kTicketEndY, 0});
    EnableDraggableCollider(ticket);
}

void TicketDispenser::ComeToRest() {
    for (Draggable* ticket : GetGameObject().GetComponentsInChildren<Draggable>())
        if (ticket->draggableCollider && !ticket->draggableCollider->IsEnabled()) Land(*ticket);
}

}  // namespace Framework::Custom
