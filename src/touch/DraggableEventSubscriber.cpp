#include "touch/DraggableEventSubscriber.h"

#include "engine/physics/Collision2D.h"
#include "touch/Draggable.h"

namespace Framework::Core {

template <class T>
static T* FindOnOrAbove(Ref<T>& kept, const Component& component) {
    if (!kept) kept = component.GetComponentInParent<T>(Include::Inactive);
    return kept.Get();
}

Draggable* DraggableEventSubscriber::GetOwner() { return FindOnOrAbove(_owner, *this); }
void DraggableEventSubscriber::SetOwner(Draggable* owner) { _owner = owner; }
Sockets::DraggableSocketHandler* DraggableEventSubscriber::GetHandler() { return FindOnOrAbove(_handler, *this); }

bool DraggableEventSubscriber::TakesEvent() { return std::exchange(forceNextEvent, false) || IsEnabled(); }

void DraggableEventSubscriber::OnCollisionEnter(const Collision2D& collision) {
    if (TakesEvent()) OnGroundDropped(collision);
}

template <class... Arguments, class... Taken>
void DraggableEventSubscriber::Toggle(bool subscribe, Event<Arguments...>& event,
                                      void (DraggableEventSubscriber::*hook)(Taken...)) {
    if (!subscribe) return event.RemoveOwner(this);
    event.Add(this, std::function<void(Arguments...)>([this, hook](Arguments... arguments) {
                  if (!TakesEvent()) return;
                  if constexpr (sizeof...(Taken) == 0)
                      (this->*hook)();
                  else
                      (this->*hook)(arguments...);
              }));
}

void DraggableEventSubscriber::ToggleEvents(bool subscribe) {
    using Self = DraggableEventSubscriber;
    if (Draggable* owner = GetOwner()) {
        Toggle(subscribe, owner->onPointerDown, &Self::OnPointerDown);
        Toggle(subscribe, owner->onPointerUp, &Self::OnPointerUp);
        Toggle(subscribe, owner->onPointerTap, &Self::OnPointerTap);
        Toggle(subscribe, owner->onPointerHold, &Self::OnPointerHold);
        Toggle(subscribe, owner->onPointerDrag, &Self::OnPointerDrag);
        Toggle(subscribe, owner->onPointerMoved, &Self::OnPointerMoved);
        Toggle(subscribe, owner->onZoneEnter, &Self::OnZoneEnter);
        Toggle(subscribe, owner->onZoneExit, &Self::OnZoneExit);
        Toggle(subscribe, owner->onZoneStay, &Self::OnZoneStay);
        Toggle(subscribe, owner->onZoneDrag, &Self::OnZoneDrag);
        Toggle(subscribe, owner->onZoneDrop, &Self::OnZoneDrop);
        Toggle(subscribe, owner->OnPlacedOnGround, &Self::OnGroundPlaced);
        Toggle(subscribe, owner->OnDroppedInAir, &Self::OnDroppedInAir);
        Toggle(subscribe, owner->OnBeginFall, &Self::OnBegunFall);
    }
    if (Sockets::DraggableSocketHandler* handler = GetHandler()) {
        Toggle(subscribe, handler->onOverSocketEnter, &Self::OnSocketEnter);
        Toggle(subscribe, handler->onOverSocketExit, &Self::OnSocketExit);
        Toggle(subscribe, handler->onReceivingBySocket, &Self::OnSocketReceiving);
        Toggle(subscribe, handler->onReceivedBySocket, &Self::OnSocketReceived);
        Toggle(subscribe, handler->onRemovedFromSocket, &Self::OnSocketRemove);
        Toggle(subscribe, handler->onSnappedToSocket, &Self::OnSnappedToSocket);
        Toggle(subscribe, handler->onBeforeRecevingTry, &Self::OnTryBeforeReceiving);
        Toggle(subscribe, handler->onAfterRecevingTry, &Self::OnTryAfterReceiving);
    }
}

}  // namespace Framework::Core
