#include "gadgets/food/BurgerMaking.h"

#include "engine/physics/BoxCollider2D.h"
#include "gadgets/food/FoodItem.h"
#include "parts/DraggableStackable.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "rules/holders/DataHolderBool.h"
#include "rules/holders/DataHolderInt.h"
#include "rules/holders/DataHolderKeyTag.h"
#include "rules/holders/DataHolderTransform.h"

namespace Framework::Custom {

static constexpr float kSecondsBetweenFillings = 0.05f;

void BurgerMaking::OnStart() {
    _socket = GetComponent<Socket>();
    if (!_socket) return;
    _socket->onReceivedHandlerBase.Add(this, &BurgerMaking::PreparingSocketReceive);
    _socket->onRemovedHandlerBase.Add(this, &BurgerMaking::PreparingSocketRemove);
    // The room was left with a bun on it. What is remembered may be one that was taken away.
    burgerBottomDraggable = nullptr;
    if (_socket->GetCount() > 0)
        if (SocketHandlerBase* bun = _socket->ElementAt(0)) burgerBottomDraggable = bun->GetComponent<Draggable>();
    ListenToBun();
}

void BurgerMaking::ListenToBun() {
    socketDraggable = burgerBottomDraggable ? burgerBottomDraggable->GetComponentInChildren<Socket>() : nullptr;
    if (socketDraggable) socketDraggable->onReceivedHandlerBase.Add(this, &BurgerMaking::BurgerSocketReceive);
}

// The board -----------------------------------------------------------------------------------------------------------

void BurgerMaking::PreparingSocketReceive(SocketBase*, SocketHandlerBase* bun) {
    burgerBottomDraggable = bun->GetComponent<Draggable>();
    ListenToBun();
    if (!std::exchange(ignoreEvent, false)) SetupBurger(true);
}

void BurgerMaking::PreparingSocketRemove(SocketBase*, SocketHandlerBase*) {
    SetupBurger(false);
    if (socketDraggable) socketDraggable->onReceivedHandlerBase.Remove(this, &BurgerMaking::BurgerSocketReceive);
}

void BurgerMaking::SetupBurger(bool receive) {
    if (!socketDraggable || !burgerBottomDraggable) return;  // it takes no fillings, so it isn't kept either
    if (burgerBottomDraggable->draggableCollider) burgerBottomDraggable->draggableCollider->SetEnabled(!receive);
    if (auto* area = socketDraggable->GetComponent<BoxCollider2D>()) area->SetEnabled(receive);
}

// The bun -------------------------------------------------------------------------------------------------------------

void BurgerMaking::BurgerSocketReceive(SocketBase* bun, SocketHandlerBase* item) {
    auto* key = item->GetComponent<Actions::DataHolderKeyTag>();
    if (!key) {
        // Fillings lie on each other, not side by side.
        if (bun->GetCount() == 2) socketDraggable->TryToRemove(item, true, false);
        return;
    }
    if (!IsSameTag(key->GetValue(), topBreadKeyTag.Get()) || bun->GetCount() < 2) return;
    burgerTopDraggable = item->GetComponent<Draggable>();
    GetFoodTransform();
}

bool BurgerMaking::MultipleItems() const {
    const auto* first = socketDraggable->ElementAt(0)->GetComponent<DraggableStackable>();
    return first && first->HasItemInStack();
}

void BurgerMaking::GetFoodTransform() {
    auto* looks = burgerBottomDraggable ? burgerBottomDraggable->GetComponent<Actions::DataHolderTransform>() : nullptr;
    auto* kind = socketDraggable->ElementAt(0)->GetComponent<Actions::DataHolderInt>();
    if (!looks || (!kind && !MultipleItems())) return;
    if (Transform* look = looks->GetValue(MultipleItems() ? 0 : kind->GetValue())) EnableFoodAndPlayParticle(*look);
}

void BurgerMaking::EnableFoodAndPlayParticle(Transform& insideFoodTransform) {
    if (psEntity) psEntity->Play();
    if (burgerReadyAudioControl) burgerReadyAudioControl->Execute();
    auto* pictures = burgerBottomDraggable->GetComponent<Actions::ActionSpriteAnimator>();
    auto* look = insideFoodTransform.GetComponent<Actions::ActionSpriteAnimator>();
    if (pictures && look) {
        pictures->sprites = look->sprites;
        pictures->SetEnabled(true);
        pictures->Display(0, 0);
    }
    if (burgerTopDraggable) burgerTopDraggable->DestroyMe(true, false, true);
    draggables.clear();
    for (Draggable* filling : socketDraggable->ElementAt(0)->GetGameObject().GetComponentsInChildren<Draggable>())
        draggables.push_back(filling);
    StartRoutine(IE_DestroyChildren());
    FreeBurger();
}

void BurgerMaking::FreeBurger() {
    const Ref<Draggable> burger = burgerBottomDraggable;
    if (auto* food = burger->GetComponent<FoodItem>()) food->SetEnabled(true);
    SetupBurger(false);
    burger->CalculateColliders(true, true);
    _socket->TryToRemoveAll(false, false);
    ignoreEvent = true;
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    _socket->TryToReceive(&burger->GetGameObject(), nullptr, nullptr, &atOnce);
    ignoreEvent = false;
    if (auto* handler = burger->GetComponent<SocketHandlerBase>())
        handler->SetActiveTagData(socketTagToDisable.Get(), false);
    if (auto* isMade = burger->GetComponent<Actions::DataHolderBool>()) isMade->SetValue(true, 0, false);
}

// The fillings --------------------------------------------------------------------------------------------------------

Routine BurgerMaking::IE_DestroyChildren() {
    while (!draggables.empty()) {
        co_await Seconds{kSecondsBetweenFillings};
        if (draggables.empty()) break;
        const Ref<Draggable> filling = draggables.front();
        draggables.erase(draggables.begin());
        if (filling) filling->DestroyMe(false, false, true);
    }
}

void BurgerMaking::ComeToRest() {
    for (const Ref<Draggable>& filling : Live(std::exchange(draggables, {}))) filling->DestroyMe(false, false, true);
}

}  // namespace Framework::Custom
