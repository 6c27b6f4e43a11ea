#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/text/TextMesh.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/common/HoldingSimpleSpawner.h"
#include "gadgets/common/SimpleSpawner.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Prints as many tickets as its display says, from 0 to 9. Each slides out of the slot, and can be taken once it has
/// arrived.
class TicketDispenser final : public Behaviour, public IComeToRest {
public:
    Ref<TextMesh> textMesh;
    /// One less, one more, print.
    Ref<Clickable> leftClickable, rightClickable, spawnerClickable;
    /// Puts each ticket into the slot.
    Ref<HoldingSimpleSpawner> holdingSimpleSpawner;
    /// Lies on the button while it prints.
    Ref<SpriteRenderer> disabledCheckButtonSpriteRender;

    // After 9 comes 0, and before 0 comes 9.
    WIRED void IncrementCounter() { SetCounter((_ticketCounter + 1) % 10); }
    WIRED void DecrementCounter() { SetCounter((_ticketCounter + 9) % 10); }

    void OnStart() override;
    /// Starts after the slot, which has taken in its tickets by then.
    int GetHookOrder() const override { return 100; }
    /// No ticket is saved half-way.
    void ComeToRest() override;

private:
    void SpawnTickets(UpInputData) { StartRoutine(SpawnWithDelay()); }
    Routine SpawnWithDelay();
    void ItemSpawned(GameObject* ticket);
    static void EnableDraggableCollider(Draggable& ticket);
    static void Land(Draggable& ticket);
    void SetCounter(int counter);
    void SetPrinting(bool isPrinting);

    int _ticketCounter = 0;
};

}  // namespace Framework::Custom
