#include "touch/DraggableEvents.h"

#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Core {

template <class Visit>
void DraggableEvents::ForEachEvent(const Visit& visit) {
    Draggable& thing = *_draggable;
    visit(thing.onPointerHold, &DraggableEvents::pointerHold);
    visit(thing.onPointerDrag, &DraggableEvents::pointerDrag);
    visit(thing.onPointerMoved, &DraggableEvents::pointerMoved);
    visit(thing.onZoneDrag, &DraggableEvents::zoneDrag);
    visit(thing.onZoneDrop, &DraggableEvents::zoneDrop);
    visit(thing.onZoneEnter, &DraggableEvents::zoneEnter);
    visit(thing.onZoneExit, &DraggableEvents::zoneExit);
    visit(thing.onZoneStay, &DraggableEvents::zoneStay);
    visit(thing.OnFellDown, &DraggableEvents::fell);
    visit(thing.OnPlacedOnGround, &DraggableEvents::placed);
    visit(thing.OnDroppedInAir, &DraggableEvents::droppedInAir);
    visit(thing.OnBeginFall, &DraggableEvents::inAir);
    visit(thing.OnEndFall, &DraggableEvents::inAirEnd);
    visit(thing.onDestroyed, &DraggableEvents::destroyed);
    visit(thing.onBeforeRespawned, &DraggableEvents::beforeRespawned);
    visit(thing.onRespawned, &DraggableEvents::respawned);
}

void DraggableEvents::OnStart() {
    _draggable = GetComponent<Draggable>();
    if (!_draggable) return Debug::LogError(GetType().fullName + " requires a draggable. Object: " + GetName(), this);
    ForEachEvent([this]<class... Arguments>(Event<Arguments...>& from, FrameworkEvent DraggableEvents::*to) {
        from.Add(this, std::function<void(Arguments...)>([this, to](Arguments...) {
                     if (IsEnabled()) (this->*to).Invoke();
                 }));
    });
}

}  // namespace Framework::Core
