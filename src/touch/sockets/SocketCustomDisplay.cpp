#include "touch/sockets/SocketCustomDisplay.h"

#include "framework/core/Debug.h"
#include "framework/input/InputManager.h"
#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Core::Sockets {

void SocketCustomDisplay::OnStart() {
    if (!socket) return Debug::LogWarning(GetType().fullName + " missing Socket on " + GetName() + " object.", this);
    if (auto* animator = GetComponent<ISteppedAnimator>()) animator->Display(-1, 0);

    socket->onReceivedHandlerBase.Add(this, &SocketCustomDisplay::Socket_Received);
    socket->onRemovedHandlerBase.Add(this, &SocketCustomDisplay::Socket_Removed);
    socket->shouldReceiveSocketHandler.Add(this, &SocketCustomDisplay::ShouldReceive);
    _clickable = GetComponent<Clickable>();
    if (_clickable) _clickable->onPointerDown.Add(this, &SocketCustomDisplay::Clickable_OnPointerDown);

    const auto items = socket->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive);
    for (Draggable* item : items) item->GetGameObject().SetActive(false);
    if (initialItemsCount == -1) initialItemsCount = availableItemsCount = static_cast<int32_t>(items.size());
}

// Handing out -----------------------------------------------------------------------------------------------------

bool SocketCustomDisplay::CanSpawn() const { return socket && socket->GetCount() > 0; }

SocketHandlerBase* SocketCustomDisplay::GenerateSocketItem() {
    if (availableItemsCount < 1 || !socket) return nullptr;
    const auto which = spawnRandom ? SocketBase::RemoveItemOptions::Random : SocketBase::RemoveItemOptions::Last;
    SocketHandlerBase* item = socket->TryToRemove(which, true, false, false);
    // What the socket keeps can still be handed out.
    if (item) --availableItemsCount;
    return item;
}

Draggable* SocketCustomDisplay::GenerateDraggable() {
    SocketHandlerBase* item = GenerateSocketItem();
    return item ? item->GetComponent<Draggable>() : nullptr;
}

SocketHandlerBase* SocketCustomDisplay::Spawn() {
    if (!IsEnabled()) return nullptr;
    SocketHandlerBase* item = GenerateSocketItem();
    if (item) Present(*item, nullptr);
    TellWhenEmpty();
    return item;
}

void SocketCustomDisplay::Clickable_OnPointerDown(DownInputData) {
    if (!IsEnabled()) return;
    if (SocketHandlerBase* item = GenerateSocketItem()) Present(*item, _clickable.Get());
    TellWhenEmpty();
}

void SocketCustomDisplay::Present(SocketHandlerBase& item, Clickable* touched) {
    item.GetGameObject().SetActive(true);
    auto* draggable = item.GetComponent<Draggable>();
    if (generateAtPointer && !generateAtTransform && touched && draggable) {
        if (auto* input = FindManager<InputManager>()) {
            const Vector3 place = touched->GetTransform().GetPosition();
            input->SwitchInput(touched, draggable, {place.x, place.y});
        } else {
            Debug::LogError(
                GetType().fullName + " could not find input manager. Find a framework dev! Obj: " + GetName(), this);
        }
    }
    if (!generateAtPointer && generateAtTransform) item.GetTransform().SetParent(generateAtTransform.Get());
    if (beginFallAfter && draggable) draggable->BeginFall();
}

void SocketCustomDisplay::TellWhenEmpty() {
    if (CanSpawn()) return;
    OnSocketEmpty();
    socketEmpty.Invoke();
}

void SocketCustomDisplay::Socket_Removed(SocketBase*, SocketHandlerBase*) {
    if (std::exchange(shouldSkipNextRemovedEvent, false) || !IsEnabled()) return;
    if (auto* animator = GetComponent<ISteppedAnimator>()) animator->Execute();
    OnItemGenerated();
    itemGenerated.Invoke();
}

// Taking back -----------------------------------------------------------------------------------------------------

/// Always agrees: it only looks at how the thing comes. A finger brings records along, code doesn't.
bool SocketCustomDisplay::ShouldReceive(SocketHandlerBase*, const ZoneEventData* zoneData,
                                        const DraggableEventData* draggableData) {
    _itemWasDropped = zoneData || draggableData;
    return true;
}

bool SocketCustomDisplay::CheckIfShouldBeReceived(SocketHandlerBase& handler) {
    switch (shouldReceive) {
        case ShouldReceiveOptions::All:
            return true;
        case ShouldReceiveOptions::ByDrop:
            if (_itemWasDropped) return true;
            break;
        case ShouldReceiveOptions::ByRespawn:
            if (!_itemWasDropped) return true;
            break;
        case ShouldReceiveOptions::None:
            break;
    }
    shouldSkipNextRemovedEvent = true;
    socket->TryToRemove(&handler.GetGameObject(), true, false);
    return false;
}

void SocketCustomDisplay::Socket_Received(SocketBase*, SocketHandlerBase* handler) {
    if (!IsEnabled() || !CheckIfShouldBeReceived(*handler)) return;
    if (!refillWhenAllDestroyed) ++availableItemsCount;
    StartRoutine(Hide(&handler->GetGameObject()));

    const bool isComplete = socket->GetCount() == initialItemsCount && availableItemsCount < 1;
    if (auto* animator = GetComponent<ISteppedAnimator>()) {
        if (_itemWasDropped)
            animator->Revert();
        else if (!refillWhenAllDestroyed)
            animator->Display(animator->GetCurrentIndex() - 1, 0);
        else if (isComplete)
            animator->Display(0, 1);
    }
    OnItemReceived();
    itemReceived.Invoke();

    if (!isComplete) return;
    availableItemsCount = socket->GetCount();
    OnSocketFull();
    socketFull.Invoke();
}

Routine SocketCustomDisplay::Hide(Ref<GameObject> item) {
    co_await NextFrame{};
    // It may have been taken out again.
    if (item && socket && socket->HasElement(item->GetComponent<SocketHandlerBase>())) item->SetActive(false);
}

}  // namespace Framework::Core::Sockets
