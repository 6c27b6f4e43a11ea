/*
 * Looks for litter in a small circle at fixed intervals while it is switched on, and destroys at
 * most one piece per look. OnStart and SetStarted both go through UpdateStarted, which sets the
 * timer and tells the listeners. UpdateSucc is the timed step and leaves the choice to FindLitter.
 */
#include "gadgets/machines/VacumCleaner.h"

#include "engine/physics/Collider2D.h"
#include "engine/physics/PhysicsQueries.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void VacumCleaner::OnStart() {
    if (!vaccumSelf) vaccumSelf = &GetTransform();
    UpdateStarted();
}

void VacumCleaner::SetStarted(bool start) {
    started = start;
    UpdateStarted();
}

void VacumCleaner::UpdateStarted() {
    // The first call comes with no earlier run to end, so a cleaner that begins switched off does
    // not send OnStopped.
    const bool isFirst = !std::exchange(_firstStart, true);
    // The old timer goes first, or switching on twice would leave two of them running.
    CancelCalls(&VacumCleaner::UpdateSucc);
    if (started) {
        OnStarted.Invoke();
        CallRepeatedly(&VacumCleaner::UpdateSucc, delay, delay);
    } else if (!isFirst) {
        OnStopped.Invoke();
    }
}

void VacumCleaner::UpdateSucc() {
    Draggable* litter = FindLitter();
    if (!litter) return;
    litter->DestroyMe();
    onSucc.Invoke();
}

Draggable* VacumCleaner::FindLitter() const {
    if (!target) return nullptr;
    for (const PhysicsHit& hit : Physics::FindInCircle(target->GetPosition(), radius, whatToHit)) {
        const GameObject& object = hit.collider->GetGameObject();
        if (&object == &vaccumSelf->GetGameObject()) continue;
        // This ends the whole search, so hits that come after the button are not looked at. The
        // cleaner's own object is passed over before this test, so a button on it shields nothing.
        if (object.GetComponent<Clickable>()) return nullptr;
        auto* handler = object.GetComponent<DraggableSocketHandler>();
        const Transform* parent = object.GetTransform().GetParent();
        if (!handler || !parent || parent->GetGameObject().GetLayer() != Layers::Floor) continue;
        if (!handler->HasTag(trashTag.Get(), false) || handler->HasTag(socketTagIgnore)) continue;
        if (auto* litter = object.GetComponent<Draggable>(); litter && !litter->IsInHand()) return litter;
    }
    return nullptr;
}

}  // namespace Framework::Custom
