/*
 * Reacts to physics callbacks: things that touch a collider are pushed, offered to a socket, held,
 * counted, thrown or gathered, and one class just measures a collider. A callback first sorts out
 * what it doesn't handle, then acts at once or starts a routine or a delayed call. After a wait
 * the thing is looked at again, because it may be gone or in a hand by then. The classes share no
 * state; where one remembers things, a pointer event on the thing usually clears the entry.
 */
#include "gadgets/common/ColliderAids.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "parts/DraggableStackable.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Custom {

/// In a socket or in a pile.
static bool IsHeld(const GameObject& object) {
    // Either component may be missing; an object with neither counts as loose.
    const auto* handler = object.GetComponent<SocketHandlerBase>();
    const auto* stackable = object.GetComponent<DraggableStackable>();
    return (handler && handler->InSocket()) || (stackable && stackable->IsInStack());
}

static Draggable* DraggableOf(const Collision2D& collision) {
    return collision.gameObject ? collision.gameObject->GetComponent<Draggable>() : nullptr;
}

// TriggerZone ---------------------------------------------------------------------------------------------------------

void TriggerZone::OnTriggerEnter(Collider2D& other) {
    // Only the chosen trigger type reacts. The push comes before the events, so listeners already
    // see the new motion.
    if (!IsEnabled() || triggerType != TriggerType::OnTriggerEnter) return;
    Push(other.GetGameObject());
    OnEntered(&other.GetTransform());
    triggerEnter.Invoke(&other.GetTransform());
}

void TriggerZone::OnTriggerStay(Collider2D& other) {
    if (!IsEnabled() || triggerType != TriggerType::OnTriggerStay) return;
    Push(other.GetGameObject());
    OnStayed(&other.GetTransform());
    triggerStay.Invoke(&other.GetTransform());
}

void TriggerZone::Push(GameObject& object) const {
    auto* thing = object.GetComponent<Draggable>();
    auto* body = object.GetComponent<Rigidbody2D>();
    if (!thing || !body || IsHeld(object)) return;
    // A thing without a key tag can't be ignored, whatever the list holds.
    if (thing->keyTag &&
        std::find(draggablesToIgnore.begin(), draggablesToIgnore.end(), thing->keyTag) != draggablesToIgnore.end())
        return;
    // It needs a place to land on.
    if (!thing->IsFalling()) thing->BeginFall();
    // An impulse moves only a dynamic body, so the type is set first.
    body->SetBodyType(BodyType::Dynamic);
    // Clearing the speed keeps repeated stays from adding up: with force (5, 0) and mass 1 the
    // thing leaves each call at speed 5, not 5, 10, 15.
    body->SetVelocity({});
    body->AddImpulse({forceX, forceY});
}

// ColliderGoToSocket --------------------------------------------------------------------------------------------------

void ColliderGoToSocket::OnCollisionEnter(const Collision2D& collision) {
    auto* handler = collision.gameObject ? collision.gameObject->GetComponent<SocketHandlerBase>() : nullptr;
    if (handler && socketToGoTo) StartRoutine(Offer(handler));
}

// Holds a Ref because the routine outlives the collision, and tests it again after the waits. An
// accepted offer ends it; a refused one goes on to the slip and the fall.
Routine ColliderGoToSocket::Offer(Ref<SocketHandlerBase> handler) {
    co_await Seconds{waitAmountBeforeLettingItemGo};
    if (!handler || !socketToGoTo) co_return;
    auto* thing = handler->GetComponent<Draggable>();
    const ZoneEventData zone = ZoneEventData::CreateZoneEventData(socketToGoTo->zone.Get());
    const DraggableEventData finger = DraggableEventData::CreateDraggableEventData(thing);
    if (socketToGoTo->TryToReceive(handler.Get(), &zone, &finger, nullptr)) co_return;
    co_await EndOfFrame{};
    if (!handler) co_return;
    Transform& place = handler->GetTransform();
    // Down is the thing's own down, so a turned thing slips along its tilt. Upright at y 3 with
    // the default 0.2 it comes to 2.8.
    place.SetPosition(place.GetPosition() - place.GetUp() * moveDownByThisAmount);
    co_await NextFrame{};
    co_await EndOfFrame{};
    // It has hardly left the collider, and must not land there again.
    if (thing && handler) thing->BeginFall({GetComponent<Collider2D>()});
}

// MaxItemColliderSuport -----------------------------------------------------------------------------------------------

void MaxItemColliderSuport::Drop(Draggable* draggable) {
    if (draggable) draggable->BeginFall({GetComponent<Collider2D>()});
}

void MaxItemColliderSuport::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = DraggableOf(collision);
    if (!thing) return;
    // Destroyed things are cleared out before counting, or they would take up places for good.
    std::erase_if(draggables, [](const auto& draggable) { return !draggable; });
    const bool isKnown = std::find(draggables.begin(), draggables.end(), thing) != draggables.end();
    // A known thing may land again even when all places are taken. With a limit of 3 and three
    // listed, a fourth is refused, but one of the three stays.
    if (isKnown || static_cast<int>(draggables.size()) < maxDraggable) {
        // Removing first leaves one subscription however often the thing lands. Things listed from
        // the beginning get theirs here, at their first landing.
        thing->onPointerMoved.Remove(this, &MaxItemColliderSuport::HandleMoved);
        thing->onPointerMoved.Add(this, &MaxItemColliderSuport::HandleMoved);
        if (!isKnown) draggables.push_back(thing);
        return;
    }
    if (Rigidbody2D* body = thing->draggableRigidbody2D.Get()) body->SetVelocity({});
    Transform& place = thing->GetTransform();
    // Refused: it slides from, say, y 1 to 0.8 and falls only when the tween is done. The Ref
    // covers a thing destroyed on the way, since Drop tests for null.
    TweenY(place, place.GetPosition().y - 0.2f, 0.1f).OnComplete(this, [this, thing = Ref<Draggable>(thing)] {
        Drop(thing.Get());
    });
}

// The place becomes free when the thing moves under the pointer, not at the first touch, so a mere
// tap leaves it counted.
void MaxItemColliderSuport::HandleMoved(DragInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    std::erase(draggables, thing);
    thing->onPointerMoved.RemoveOwner(this);
}

// KinematicOnCollider -------------------------------------------------------------------------------------------------

void KinematicOnCollider::OnStart() {
    // Things listed beforehand need the handler too, so that a touch lets go of them.
    for (const Ref<Draggable>& thing : draggables)
        if (thing) thing->onPointerDown.Add(this, &KinematicOnCollider::HandleDown);
}

void KinematicOnCollider::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = DraggableOf(collision);
    if (!thing || !thing->GetComponent<DraggableSocketHandler>()) return;
    // A thing held here carries the flag, so further collisions don't list or subscribe it a
    // second time.
    if (thing->kinematicWhenDown || IsHeld(thing->GetGameObject())) return;
    draggables.push_back(thing);
    thing->onPointerDown.Add(this, &KinematicOnCollider::HandleDown);
    thing->kinematicWhenDown = true;
    if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
}

// Undoes the hold: the flag is cleared, the subscription ends and the entry goes, together with
// those of destroyed things. The next landing can then hold it afresh.
void KinematicOnCollider::HandleDown(DownInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    thing->kinematicWhenDown = false;
    thing->onPointerDown.RemoveOwner(this);
    std::erase_if(draggables, [=](const auto& draggable) { return !draggable || draggable == thing; });
}

// Phisics2DOnCollisionEnter -------------------------------------------------------------------------------------------

bool Phisics2DOnCollisionEnter::Fits(const Draggable& thing) const {
    // Only x counts. On a collider from 0 to 2, a thing from 1.3 to 2.3 is narrow enough, but
    // fails if insideCollider is set. A missing collider counts as not fitting.
    const auto* own = GetComponent<Collider2D>();
    if (!own || !thing.draggableCollider) return false;
    const Bounds place = own->GetBounds(), width = thing.draggableCollider->GetBounds();
    if (width.extents.x > place.extents.x) return false;
    return !insideCollider || (width.Min().x >= place.Min().x && width.Max().x <= place.Max().x);
}

void Phisics2DOnCollisionEnter::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = DraggableOf(collision);
    if (!thing || !thing->draggableRigidbody2D) return;
    // What doesn't fit gets no push, particles, sound or socket.
    if (!Fits(*thing)) {
        StartRoutine(Drop(thing));
        return;
    }
    if (forceValue != Vector2()) StartRoutine(Push(thing));
    if (psOnCollision) psOnCollision->Play();
    PlaySound(*thing);
    if (socketForReceive && thing->GetComponent<IPet>()) StartRoutine(Receive(&thing->GetGameObject()));
}

void Phisics2DOnCollisionEnter::PlaySound(Draggable& thing) {
    constexpr int kHeard = 8;
    auto* sounds = sound ? FindManager<SoundManager>() : nullptr;
    if (!sounds) return;
    std::erase_if(_landings, [](const auto& entry) { return !entry.first; });
    auto entry = std::ranges::find_if(_landings, [&](const auto& known) { return known.first == &thing; });
    // Entry and subscription are made together and removed together in HandleTaken, so a thing has
    // one of each.
    if (entry == _landings.end()) {
        thing.onPointerDown.Add(this, &Phisics2DOnCollisionEnter::HandleTaken);
        entry = _landings.emplace(_landings.end(), &thing, 0);
    }
    if (entry->second >= kHeard) return;
    // The first landing plays at 1, the second at 0.875, the eighth at 0.125; from the ninth on it
    // is silent.
    const float volume = 1 - static_cast<float>(entry->second++) / kHeard;
    sounds->Play(sound.Get(), volume, 0, false, true, &GetTransform());
}

void Phisics2DOnCollisionEnter::HandleTaken(DownInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    thing->onPointerDown.Remove(this, &Phisics2DOnCollisionEnter::HandleTaken);
    std::erase_if(_landings, [&](const auto& entry) { return entry.first == thing; });
}

Routine Phisics2DOnCollisionEnter::Receive(Ref<GameObject> pet) {
    co_await EndOfFrame{};
    if (pet && socketForReceive) socketForReceive->TryToReceive(pet.Get());
}

/// After the landing has been dealt with: that would hold it where it is.
Routine Phisics2DOnCollisionEnter::Push(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing || thing->IsInHand()) co_return;
    // Only things that had the flag are remembered, so the reset doesn't give it to others.
    if (std::exchange(thing->kinematicWhenDown, false)) {
        _pushed.push_back(thing);
        // One timer serves all pushed things, and each such push restarts it: with 0.1, pushes at
        // 0 and 0.06 are both reset at 0.16.
        CancelCalls(&Phisics2DOnCollisionEnter::ResetKinematicWhenDown);
        CallLater(&Phisics2DOnCollisionEnter::ResetKinematicWhenDown, timeToResetKinematicWhenDown);
    }
    thing->BeginFall();
    thing->OnDroppedInAir(thing.Get());
    OnExecuteForceTarget.Invoke(&thing->GetTransform());
    Rigidbody2D& body = *thing->draggableRigidbody2D;
    body.SetBodyType(BodyType::Dynamic);
    // The landing speed is wiped out, so the throw doesn't depend on the height of the fall.
    body.SetVelocity({});
    // AddVelocity makes forceValue the speed itself, whatever the mass; with AddForce a heavier
    // thing gets less.
    if (physicActionType == PhysicActionType::AddVelocity)
        body.SetVelocity(forceValue);
    else
        body.AddForce(forceValue);
    OnExecuteForce.Invoke();
}

void Phisics2DOnCollisionEnter::ResetKinematicWhenDown() {
    // The list is emptied first, so a timer that fires after ComeToRest finds nothing left to do.
    for (const Ref<Draggable>& thing : std::exchange(_pushed, {}))
        if (thing) thing->kinematicWhenDown = true;
}

Routine Phisics2DOnCollisionEnter::Drop(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing) co_return;
    Transform& place = thing->GetTransform();
    // The sorting order changes only along with the parent; without the flag both stay.
    if (setNullParentWhenFalling) {
        place.SetParent(nullptr);
        if (thing->sortingGroup) thing->sortingGroup->SetSortingOrder(draggableSortingOrderWhenFalling);
    }
    // The nudge down and the own collider handed to BeginFall go together to let it slip past
    // instead of landing here again.
    place.SetY(place.GetPosition().y - 0.1f);
    thing->BeginFall({GetComponent<Collider2D>()});
}

// Karrow21OnColliderHandler -------------------------------------------------------------------------------------------

void Karrow21OnColliderHandler::OnTriggerEnter(Collider2D& other) {
    // The collider may belong to a child, so the handler is sought upwards, on inactive objects
    // too.
    const auto* handler = other.GetComponentInParent<DraggableSocketHandler>(Include::Inactive);
    if (!handler || handler->InSocket()) return;
    auto* thing = handler->GetComponent<Draggable>();
    // Several colliders of one thing may come in; it waits only once.
    if (thing && std::find(_waiting.begin(), _waiting.end(), thing) == _waiting.end()) _waiting.push_back(thing);
    CallLater(&Karrow21OnColliderHandler::TakeAllDraggablesToScene, delay);
}

void Karrow21OnColliderHandler::TakeAllDraggablesToScene() {
    // The waiting list is swapped out first, so things that come in during the loop are kept for a
    // later call.
    for (const Ref<Draggable>& thing : std::exchange(_waiting, {})) {
        if (!thing || !globalPositionToMoveObjects) continue;
        thing->GetTransform().SetParent(globalPositionToMoveObjects.Get());
        // Zero is relative to the new parent, so this must follow SetParent to land exactly on the
        // target.
        thing->GetTransform().SetLocalPosition({});
        if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
    }
}

// ColliderSizeCheck ---------------------------------------------------------------------------------------------------

float ColliderSizeCheck::Measure(float Vector3::*axis) const {
    // The member pointer picks x or y. Extents are half the size: 1.5 gives 3 for Size and 1.5 for
    // Extents.
    if (!colliderToCheck) {
        Debug::LogWarning("Collider has not been assigned", this);
        return 0;
    }
    const float size = colliderToCheck->GetBounds().extents.*axis * (checkType == CheckType::Size ? 2.f : 1.f);
    // The result is worked out before this test; floating-point division by zero doesn't stop the
    // program, and the value is thrown away for 0.
    const auto divide = [&](const char* what, float result) {
        if (valueForOperation != 0) return result;
        Debug::LogWarning(GetType().fullName + what + " by zero, result will be zero!", this);
        return 0.f;
    };
    switch (operation) {
        case MathOperation::Add:
            return size + valueForOperation;
        case MathOperation::Substract:
            return size - valueForOperation;
        case MathOperation::Multiply:
            return size * valueForOperation;
        case MathOperation::Divide:
            return divide(" Division", size / valueForOperation);
        case MathOperation::Mod:
            return divide(" Mod", std::fmod(size, valueForOperation));
        default:
            return size;
    }
}

}  // namespace Framework::Custom
