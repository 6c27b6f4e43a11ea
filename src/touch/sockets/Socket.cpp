#include "touch/sockets/Socket.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "touch/Draggable.h"
#include "touch/ZoneEventData.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Sockets {

// Life ------------------------------------------------------------------------------------------------------------

void Socket::OnCreate() {
    // What a room save could not bring back is gone for good.
    if (std::erase_if(elements, [](const auto& element) { return !element; })) DispatchRemovedEvent(nullptr);
    if (zone)
        ListenToZone();
    else
        Debug::LogWarning(GetType().fullName + " No Zone found on <b>" + GetName() + "</b>!", this);
}

void Socket::OnStart() {
    if (std::exchange(firstStart, false)) AdoptChildren();
}

void Socket::OnDestroy() { StopListeningToZone(); }

/// What stands on the socket in the scene is held from the start on. It makes no sound: nobody has put it there.
void Socket::AdoptChildren() {
    for (auto* handler : GetGameObject().GetComponentsInChildren<DraggableSocketHandler>(Include::Inactive)) {
        if (handler->GetTransform().GetParent() != &GetTransform() || HasElement(handler)) continue;
        const Ref<AudioClip> sound = std::exchange(receiveData.receiveSound, nullptr);
        const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
        TryToReceive(handler, nullptr, nullptr, &atOnce);
        receiveData.receiveSound = sound;
    }
}

// Hovering ----------------------------------------------------------------------------------------------------------

namespace {
std::vector<SocketHandlerBase*> HandlersOf(const DraggableEventData& data) {
    std::vector<SocketHandlerBase*> handlers;
    if (data.draggable) data.draggable->GetGameObject().GetComponents(handlers);
    return handlers;
}
}  // namespace

void Socket::OnDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    const auto handlers = HandlersOf(draggableData);
    for (SocketHandlerBase* handler : handlers) {
        if (draggables.contains(draggableData.draggable)) return;
        if (!CanReceive(handler, &zoneData, &draggableData, nullptr)) continue;
        onEnteringOverSocket(this, handlers[0], &zoneData, &draggableData);
        draggableEnter.Invoke();
        SendEnterExitTarget.Invoke(&draggableData.draggable->GetTransform());
        handler->OnOverSocketEnter(this, &zoneData, &draggableData);
        draggables.insert(draggableData.draggable);
    }
}

void Socket::OnDraggableStay(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    const auto handlers = HandlersOf(draggableData);
    for (SocketHandlerBase* handler : handlers) {
        const bool isInside = draggables.contains(draggableData.draggable);
        if (CanReceive(handler, &zoneData, &draggableData, nullptr)) {
            if (!isInside) {
                onEnteringOverSocket(this, handlers[0], &zoneData, &draggableData);
                handler->OnOverSocketEnter(this, &zoneData, &draggableData);
                draggables.insert(draggableData.draggable);
            }
            onStayingOverSocket(this, handlers[0], &zoneData, &draggableData);
            draggableStay.Invoke();
            handler->OnOverSocketStay(this, &zoneData, &draggableData);
        } else if (isInside) {
            Leave(*handler, *handlers[0], zoneData, draggableData);
        }
    }
}

void Socket::OnDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled() || !draggables.contains(draggableData.draggable)) return;
    const auto handlers = HandlersOf(draggableData);
    for (SocketHandlerBase* handler : handlers) {
        if (!CanReceive(handler, &zoneData, &draggableData, nullptr)) continue;
        onDraggingOverSocket(this, handlers[0], &zoneData, &draggableData);
        draggableDrag.Invoke();
        handler->OnOverSocketDrag(this, &zoneData, &draggableData);
    }
}

void Socket::OnDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    // Also if the socket was switched off meanwhile: whoever came must get its picture back.
    if (!draggables.contains(draggableData.draggable)) return;
    const auto handlers = HandlersOf(draggableData);
    if (!handlers.empty()) Leave(*handlers[0], *handlers[0], zoneData, draggableData);
}

void Socket::Leave(SocketHandlerBase& handler, SocketHandlerBase& first, ZoneEventData& zoneData,
                   DraggableEventData& draggableData) {
    onExitingFromSocket(this, &first, &zoneData, &draggableData);
    draggableExit.Invoke();
    SendEnterExitTarget.Invoke(&draggableData.draggable->GetTransform());
    handler.OnOverSocketExit(this, &zoneData, &draggableData);
    draggables.erase(draggableData.draggable);
}

void Socket::OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    for (SocketHandlerBase* handler : HandlersOf(draggableData))
        if (TryToReceive(handler, &zoneData, &draggableData, nullptr)) return;
}

// Receiving -----------------------------------------------------------------------------------------------------------

bool Socket::CanReceive(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                        const DraggableEventData* draggableData, const ReceivingSetting*) {
    if (!handler || !IsEnabled() || !handler->IsEnabled() || !GetGameObject().IsActiveInHierarchy()) return false;
    // A socket never receives what carries it.
    if (handler->InSocket() || GetTransform().IsBelow(handler->GetTransform())) return false;
    if (maxAcceptedItems == 0 || (IsFull() && !discardOldestItem)) return false;
    if (!colliders.empty() && zoneData) {
        const auto& overlapped = zoneData->OverlapingColliders;
        const bool isOver = std::any_of(overlapped.begin(), overlapped.end(), [&](const auto& collider) {
            return collider && std::find(colliders.begin(), colliders.end(), collider) != colliders.end();
        });
        if (!isOver) return false;
    }
    return shouldReceiveSocketHandler.AllTrue(handler, zoneData, draggableData) &&
           handler->ShouldBeReceivedBySocket(this, zoneData, draggableData);
}

bool Socket::TryToReceive(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                          const DraggableEventData* draggableData, const ReceivingSetting* setting) {
    if (!IsEnabled() || !GetGameObject().IsActiveInHierarchy()) return false;
    onBeforeRecevingTry(this, handler);
    if (handler) handler->OnBeforeRecevingTry(this);

    const bool isReceived = CanReceive(handler, zoneData, draggableData, setting);
    if (isReceived) {
        if (handler->OnlyHoverAndDontReceive(this)) return false;
        Receive(*handler, zoneData, setting);
    }

    onAfterRecevingTry(this, handler);
    if (handler) handler->OnAfterRecevingTry(this);
    return isReceived;
}

void Socket::Receive(SocketHandlerBase& handler, const ZoneEventData* zoneData, const ReceivingSetting* given) {
    const ReceivingSetting setting = given ? *given : ReceivingSetting();
    if (!setting.ignoreMaxLimit && IsFull() && discardOldestItem) TryToRemove(elements[0].Get(), true, false);
    if (Socket* other = handler.GetCurrentSocket(); given && setting.removeFromOtherSockets && other)
        other->TryToRemove(&handler, false, true);
    _currentReceivingHandlerBase = &handler;
    if (setting.sendElementEvent) TellOthers(handler, &SocketHandlerBase::SocketReceivingAction);

    ReceiveData animationData = receiveData.Duplicate();
    if (setting.overrideTweenDuration > 0)
        animationData.snapDuration = setting.overrideTweenDuration;
    else if (setting.disableTweens)
        animationData.snapDuration = 0;

    handler.ReceivingBySocket(this, zoneData, &animationData);
    onReceivingHandlerBase(this, &handler, &animationData);
    handlerReceiving.Invoke();
    SendReceiveRemoveTarget.Invoke(&handler.GetTransform());
    if (setting.addToElementList) elements.push_back(&handler);
    handler.ReceivedBySocket(this, zoneData, &animationData);

    if (setting.sendElementEvent) TellOthers(handler, &SocketHandlerBase::SocketReceivedAction);
    if (receiveData.snapAxisY == ReceiveData::SnapAxisMode::BaseInsideCollider)
        UpdateSortingByYPosition();
    else
        UpdateSorting(elements);
}

void Socket::TellOthers(SocketHandlerBase& about, void (SocketHandlerBase::*action)(SocketHandlerBase*)) {
    const auto held = elements;  // what they do may change the list
    for (const auto& element : Live(held))
        if (element != &about) ((*element).*action)(&about);
}

bool Socket::TryToReceive(GameObject* object, const ZoneEventData* zoneData, const DraggableEventData* draggableData,
                          const ReceivingSetting* setting) {
    if (!object) return false;
    if (auto* handler = object->GetComponent<SocketHandlerBase>())
        return TryToReceive(handler, zoneData, draggableData, setting);
    Debug::LogWarning(
        GetType().fullName + " TryToReceive() <b>" + object->GetName() + "</b> missing SocketHandlerBase!", this);
    return false;
}

bool Socket::TryToReceive(GameObject* object) { return TryToReceive(object, nullptr, nullptr, nullptr); }

bool Socket::TryToReceive(Transform* transform) { return transform && TryToReceive(&transform->GetGameObject()); }

void Socket::DispatchReceivedEvent(SocketHandlerBase* handler) {
    if (!IsEnabled() || !GetGameObject().IsActiveInHierarchy()) return;
    if (!handler) handler = _currentReceivingHandlerBase.Get();
    if (!handler) return;
    if (disableElements) ToggleElement(handler, false);
    onReceivedHandlerBase(this, handler);
    handlerReceived.Invoke();
    SendReceiveRemoveTarget.Invoke(&handler->GetTransform());
}

// Removing ------------------------------------------------------------------------------------------------------------

bool Socket::CanRemove(SocketHandlerBase* handler) {
    return IsEnabled() && shouldRemoveSocketHandler.AllTrue(handler) && handler->ShouldBeRemovedFromSocket(this);
}

bool Socket::TryToRemove(SocketHandlerBase* handler, bool drop, bool suppressWarnings) {
    if (IsEnabled() && HasElement(handler)) {
        if (!CanRemove(handler)) return false;
        handler->RemovingFromSocket(this);
        Remove(handler, drop);
        return true;
    }
    if (!suppressWarnings)
        Debug::LogWarning("The item you are trying to remove " + (handler ? handler->GetName() : std::string()) +
                              " is not in the socket list!",
                          this);
    return false;
}

SocketHandlerBase* Socket::Remove(SocketHandlerBase* handler, bool drop) {
    if (!handler || !IsEnabled()) return nullptr;
    TellOthers(*handler, &SocketHandlerBase::SocketRemovingAction);
    ForceRemoveFromElements(handler);
    handler->RemovedFromSocket(this, drop);
    TellOthers(*handler, &SocketHandlerBase::SocketRemovedAction);
    if (drop) handler->DropInFront(zone.Get());
    DispatchRemovedEvent(handler);
    return handler;
}

void Socket::ForceRemoveFromElements(SocketHandlerBase* handler) {
    const auto place = std::find(elements.begin(), elements.end(), handler);
    if (handler && place != elements.end()) elements.erase(place);
}

void Socket::DispatchRemovedEvent(SocketHandlerBase* handler) {
    if (!IsEnabled()) return;
    if (!handler) handler = _currentReceivingHandlerBase.Get();
    if (handler) {
        if (disableElements) ToggleElement(handler, true);
        onRemovedHandlerBase(this, handler);
        SendReceiveRemoveTarget.Invoke(&handler->GetTransform());
    }
    handlerRemoved.Invoke();
}

bool Socket::TryToRemove(GameObject* object, bool drop, bool suppressWarnings) {
    if (!object) return false;
    if (auto* handler = object->GetComponent<SocketHandlerBase>()) return TryToRemove(handler, drop, suppressWarnings);
    Debug::LogWarning(GetType().fullName + "TryToRemove() <b>" + object->GetName() + "</b> missing " +
                          TypeOf<DraggableSocketHandler>().fullName,
                      this);
    return false;
}

bool Socket::TryToRemove(Draggable* draggable, bool drop, bool suppressWarnings) {
    return draggable && TryToRemove(&draggable->GetGameObject(), drop, suppressWarnings);
}

SocketHandlerBase* Socket::TryToRemove(RemoveItemOptions options, bool drop, bool supressErrors, bool skipChecks) {
    auto candidates = elements;
    std::erase_if(candidates, [](const auto& element) { return !element; });
    while (!candidates.empty()) {
        size_t index = 0;
        switch (options) {
            case RemoveItemOptions::First:
                break;
            case RemoveItemOptions::Last:
                index = candidates.size() - 1;
                break;
            case RemoveItemOptions::Random:
                // The last one is spared as long as there are others: it lies on top, and is what the child sees.
                index = World::Get().random.Integer(0, static_cast<int>(candidates.size()) - 1);
                break;
            default:
                throw std::logic_error(GetType().fullName +
                                       "Invalid receive option: " + std::to_string(static_cast<int>(options)));
        }
        SocketHandlerBase* pick = candidates[index].Get();
        if (skipChecks) return Remove(pick, drop);
        if (TryToRemove(pick, drop, supressErrors)) return pick;
        candidates.erase(candidates.begin() + index);
    }
    return nullptr;
}

bool Socket::TryToRemoveAll(bool drop, bool supressErrors) {
    const auto held = elements;
    for (size_t i = held.size(); i-- > 0;)
        if (held[i]) TryToRemove(held[i].Get(), drop, supressErrors);
    return GetCount() == 0;
}

// Tags ----------------------------------------------------------------------------------------------------------------

bool Socket::HasTag(const SocketTag* tag) const {
    return tag && std::find(tags.begin(), tags.end(), tag) != tags.end();
}

bool Socket::HasTag(const std::vector<Ref<SocketTag>>& anyOf) const {
    return std::any_of(anyOf.begin(), anyOf.end(), [&](const auto& tag) { return HasTag(tag.Get()); });
}

bool Socket::HasTag(std::string_view name, bool exact) const {
    return !name.empty() && std::any_of(tags.begin(), tags.end(), [&](const auto& tag) {
        return tag && (exact ? tag->GetName() == name : ToLower(tag->GetName()).find(name) != std::string::npos);
    });
}

// A place for things that come back -----------------------------------------------------------------------------------

bool Socket::CanHold(GameObject* object) {
    auto* handler = object ? object->GetComponent<SocketHandlerBase>() : nullptr;
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    return handler && CanReceive(handler, nullptr, nullptr, &atOnce);
}

bool Socket::IsHoldingMe(GameObject* object) {
    auto* handler = object ? object->GetComponent<SocketHandlerBase>() : nullptr;
    if (!handler)
        Debug::LogWarning(GetType().fullName + "<b>" + (object ? object->GetName() : std::string()) +
                              "</b> missing Socket Handler Base. Can't check IsHoldingMe().",
                          this);
    return handler && HasElement(handler);
}

void Socket::HoldMe(GameObject* object) { HoldMe(object, nullptr); }

void Socket::HoldMe(GameObject* object, const ReceivingSetting* setting) {
    if (!IsEnabled() || !GetGameObject().IsActiveInHierarchy()) return;
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    if (auto* handler = object ? object->GetComponent<SocketHandlerBase>() : nullptr)
        TryToReceive(handler, nullptr, nullptr, setting ? setting : &atOnce);
    else
        Debug::LogWarning(GetType().fullName + "<b>" + (object ? object->GetName() : std::string()) +
                              "</b> missing Socket Handler Base. Can't HoldMe(GameObject go).",
                          this);
}

}  // namespace Framework::Core::Sockets
