/*
 * Carries the things in a socket around a closed loop of points. For each there is a
 * ConveyorElement that knows the two points it is between; `isReversed` decides which of them it
 * heads for. MoveElement starts a tween to that point, and MoveEnded shifts both indices, does
 * what the point asks for and may start the next ride. The socket's events add and remove
 * elements, and the switches stop all rides and start them again.
 */
#include "gadgets/shops/ConveyorBelt.h"

#include "engine/graphics/SortingGroup.h"
#include "engine/tween/TransformTweens.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

/// From a thing's own place down to its lower edge, which rides on the belt.
static float GetLift(const Draggable& thing) {
    if (!thing.draggableCollider) return 0;
    return std::abs(thing.GetTransform().GetPosition().y - thing.draggableCollider->GetBounds().Min().y);
}

static void PutOnto(Draggable& thing, Vector2 place) {
    thing.GetTransform().SetPosition({place.x, place.y + GetLift(thing), 0});
}

// Remembers where the thing is at this moment; for the entries in `startConveyorElements` this is
// the place that ResetConveyourElements goes back to.
ConveyorBelt::ConveyorElement::ConveyorElement(Draggable& thing)
    : draggable(&thing),
      initialPosition(thing.GetTransform().GetPosition()),
      sortingGroup(thing.GetComponent<SortingGroup>()) {}

void ConveyorBelt::ConveyorElement::ResetPosition() {
    if (draggable) draggable->GetTransform().SetPosition({initialPosition.x, initialPosition.y, 0});
}

// Points -------------------------------------------------------------------------------------------------------------

int ConveyorBelt::GetNextPointIndex(int index) const {
    // The loop is closed: of four points, 3 is followed by 0, and 0 is preceded by 3.
    return index + 1 < static_cast<int>(movementPoints.size()) ? index + 1 : 0;
}

int ConveyorBelt::GetPreviousPointIndex(int index) const {
    return index > 0 ? index - 1 : static_cast<int>(movementPoints.size()) - 1;
}

// The index isn't checked and must lie within `movementPoints`. A point without a transform counts
// as (0, 0).
Vector2 ConveyorBelt::GetPoint(int index) const {
    const Transform* point = movementPoints[index].transform.Get();
    return point ? Vector2(point->GetPosition()) : Vector2();
}

int ConveyorBelt::FindNearestPoint(Vector2 place) const {
    int nearest = 0;
    // Of two points equally far away the one with the lower index wins.
    for (int i = 1; i < static_cast<int>(movementPoints.size()); ++i)
        if ((GetPoint(i) - place).Length() < (GetPoint(nearest) - place).Length()) nearest = i;
    return nearest;
}

// Finds the place on the leg that is closest to the given one. On a leg from (0, 0) to (4, 0), (3,
// 2) gives (3, 0), and (6, 1) is held at the end, (4, 0).
Vector2 ConveyorBelt::ProjectOntoLeg(Vector2 place, int from, int to) const {
    const Vector2 start = GetPoint(from), way = GetPoint(to) - start;
    const float length = way.Length();
    // Two points in the same place have no direction, and dividing by their distance would fail.
    if (length < 1e-5f) return start;
    const Vector2 direction = way * (1 / length), offset = place - start;
    return start + direction * std::clamp(offset.x * direction.x + offset.y * direction.y, 0.f, length);
}

int ConveyorBelt::GetHeading(const ConveyorElement& element) const {
    return isReversed ? element.previousIndex : element.nextIndex;
}

void ConveyorBelt::ShowInOrderOf(ConveyorElement& element, int point) const {
    if (element.sortingGroup) element.sortingGroup->SetSortingOrder(movementPoints[point].sortingIndex);
}

// Things come and go -------------------------------------------------------------------------------------------------

void ConveyorBelt::OnStart() {
    if (!itemsSocket || movementPoints.empty()) return;
    // The list may already hold elements at this point. Those whose thing is gone or has left the
    // socket are dropped, then things in the socket that have no element get one.
    std::erase_if(conveyorElements, [&](const ConveyorElement& element) {
        return !element.draggable || !itemsSocket->HasElement(element.draggable->GetComponent<SocketHandlerBase>());
    });
    for (const auto& handler : itemsSocket->GetElements()) {
        auto* thing = handler ? handler->GetComponent<Draggable>() : nullptr;
        if (!thing || Find(thing)) continue;
        conveyorElements.emplace_back(*thing);
        // Recorded at the first start only, so that later starts don't overwrite the places to
        // reset to.
        if (isFirstStart) startConveyorElements.emplace_back(*thing);
    }
    isFirstStart = false;
    for (ConveyorElement& element : conveyorElements) SetConveyorElement(element);
    itemsSocket->onReceivedHandlerBase.Add(this, &ConveyorBelt::Received);
    itemsSocket->onRemovedHandlerBase.Add(this, &ConveyorBelt::Removed);
    if (!isOn) return;
    // Stopping first clears `isMoving`; MoveElement would pass over an element that still had it
    // set.
    StopConveyorMovement();
    StartConveyorMovement();
}

// The result points into the vector and is good only until an element is added or erased. Null
// finds nothing, even if an element has lost its thing.
ConveyorBelt::ConveyorElement* ConveyorBelt::Find(const Draggable* thing) {
    const auto found = std::find_if(conveyorElements.begin(), conveyorElements.end(),
                                    [=](const ConveyorElement& element) { return element.draggable == thing; });
    return thing && found != conveyorElements.end() ? &*found : nullptr;
}

void ConveyorBelt::Received(SocketBase*, SocketHandlerBase* handler) {
    auto* thing = handler ? handler->GetComponent<Draggable>() : nullptr;
    if (!thing) return;
    // A respawning thing isn't in its place yet, so its element is made in Respawned. Removing the
    // handler before adding it keeps it from being registered twice.
    if (thing->isRespawning) {
        thing->onRespawned.Remove(this, &ConveyorBelt::Respawned);
        thing->onRespawned.Add(this, &ConveyorBelt::Respawned);
    } else {
        Add(*thing);
    }
    UpdateSortingOrder();
}

void ConveyorBelt::Respawned(Draggable* thing) {
    thing->onRespawned.Remove(this, &ConveyorBelt::Respawned);
    // It may have left the socket again while it respawned.
    if (itemsSocket && itemsSocket->HasElement(thing->GetComponent<SocketHandlerBase>())) Add(*thing);
    UpdateSortingOrder();
}

void ConveyorBelt::Add(Draggable& thing) {
    if (Find(&thing)) return;
    ConveyorElement& element = conveyorElements.emplace_back(thing);
    SetConveyorElement(element);
    if (isOn) MoveElement(element);
}

void ConveyorBelt::Removed(SocketBase*, SocketHandlerBase* handler) {
    ConveyorElement* element = handler ? Find(handler->GetComponent<Draggable>()) : nullptr;
    if (!element) return;
    // The ride has to end before its element is erased, or the tween would go on moving a thing
    // that is no longer on the belt.
    element->ride.Kill();
    conveyorElements.erase(conveyorElements.begin() + (element - conveyorElements.data()));
}

// Finds the leg a thing is on and puts it there. The nearest point belongs to two legs, and the
// closer one wins. With points (0, 0), (4, 0), (4, 4) and (0, 4), a thing at (3, 0.5) is nearest
// to point 1; it is 1 away from the leg to point 2 but 0.5 from the leg to point 0. So it lies
// between 0 and 1, with its lower edge at (3, 0).
void ConveyorBelt::SetConveyorElement(ConveyorElement& element) {
    const Vector2 place = element.draggable->GetTransform().GetPosition();
    const int nearest = FindNearestPoint(place);
    const int next = GetNextPointIndex(nearest), previous = GetPreviousPointIndex(nearest);
    const Vector2 ahead = ProjectOntoLeg(place, nearest, next), behind = ProjectOntoLeg(place, nearest, previous);
    const bool isAhead = (place - ahead).Length() < (place - behind).Length();
    element.previousIndex = isAhead ? nearest : previous;
    element.nextIndex = isAhead ? next : nearest;
    PutOnto(*element.draggable, isAhead ? ahead : behind);
    ShowInOrderOf(element, isAhead ? next : previous);
}

void ConveyorBelt::UpdateSortingOrder() {
    for (ConveyorElement& element : conveyorElements) ShowInOrderOf(element, GetHeading(element));
}

// Riding -------------------------------------------------------------------------------------------------------------

void ConveyorBelt::MoveElement(ConveyorElement& element) {
    Draggable* thing = element.draggable.Get();
    // A second tween would compete with the first for the same thing, and a speed of 0 would
    // divide by zero below.
    if (!thing || element.isMoving || speed <= 0) return;
    const int heading = GetHeading(element);
    const Vector2 end = GetPoint(heading);
    const Vector3 place(end.x, end.y + GetLift(*thing), 0);
    // Time follows from the distance left, so a ride that starts half-way along a leg takes less:
    // 6 units at speed 2 last 3 seconds, 3 units 1.5.
    const float way = (Vector2(place) - Vector2(thing->GetTransform().GetPosition())).Length();
    element.isMoving = true;
    // The callback keeps the thing and not the element, because elements change their address when
    // the vector grows or shrinks. MoveEnded looks the element up again.
    element.ride = TweenPosition(thing->GetTransform(), place, way / speed)
                       .SetEase(movementPoints[heading].movementEase)
                       .OnComplete(this, [this, rider = Ref<Draggable>(thing)] {
                           if (rider) MoveEnded(*rider);
                       });
}

void ConveyorBelt::MoveEnded(Draggable& thing) {
    ConveyorElement* element = Find(&thing);
    if (!element) return;
    // Read before the indices shift, since GetHeading depends on them. Between 0 and 1 of four
    // points, a forward ride reaches 1 and goes on between 1 and 2; a reversed one reaches 0 and
    // goes on between 3 and 0.
    const int reached = GetHeading(*element);
    for (int32_t* index : {&element->nextIndex, &element->previousIndex})
        *index = isReversed ? GetPreviousPointIndex(*index) : GetNextPointIndex(*index);
    // Must come before MoveElement, which ignores an element that is still moving.
    element->isMoving = false;
    ShowInOrderOf(*element, reached);
    // Taking a thing off may erase its element through Removed, so from here on the code relies on
    // `thing` and `reached`.
    switch (movementPoints[reached].conveyorEndBehaviour) {
        case ConveyorEndBehaviour::CONTINUE:
            MoveElement(*element);
            break;
        case ConveyorEndBehaviour::DROP:
            if (TakeOff(thing)) thing.BeginFall();
            break;
        case ConveyorEndBehaviour::RECEIVE:
            // Without an exit socket, or if that one refuses, the thing falls as with DROP.
            if (TakeOff(thing) && !(exitSocket && exitSocket->TryToReceive(&thing.GetGameObject()))) thing.BeginFall();
            break;
        // The thing stays on the belt and stands at this point until the movement is started anew.
        default:
            break;
    }
    movementPoints[reached].onDraggableReachPoint.Invoke(&thing.GetTransform());
}

bool ConveyorBelt::TakeOff(Draggable& thing) {
    if (!itemsSocket || !itemsSocket->TryToRemove(&thing, false, true)) return false;
    thing.GetTransform().SetParent(nullptr);  // nothing lands that is below a socket
    return true;
}

// Switches -----------------------------------------------------------------------------------------------------------

void ConveyorBelt::ToggleConveyour() {
    if (isOn) {
        isOn = false;
        onConveyorOff.Invoke();
        StopConveyorMovement();
    } else {
        StartConveyorMovement();
        onConveyorOn.Invoke();
    }
}

void ConveyorBelt::StartConveyorMovement() {
    isOn = true;
    for (ConveyorElement& element : conveyorElements) MoveElement(element);
}

// Things stay where they are on their leg. Their indices are kept, so the next start takes them on
// to the same point.
void ConveyorBelt::StopConveyorMovement() {
    isOn = false;
    for (ConveyorElement& element : conveyorElements) {
        element.ride.Kill();
        element.isMoving = false;
    }
}

// The indices stay as they are, but the heading changes to the other end: between 0 and 1 a thing
// turns from 1 back to 0. Running tweens still aim at the old end and have to be restarted.
void ConveyorBelt::ToggleDirection() {
    isReversed = !isReversed;
    if (!isOn) return;
    StopConveyorMovement();
    StartConveyorMovement();
}

// Left is the direction that isn't reversed, towards `nextIndex`. Asking for the direction it
// already has changes nothing.
void ConveyorBelt::ConveyorMoveLeft() {
    if (isReversed) ToggleDirection();
}

void ConveyorBelt::ConveyorMoveRight() {
    if (!isReversed) ToggleDirection();
}

// Puts things back where they were at the first start and leaves the belt switched off. Things
// that came later have no recorded place and stay where they are.
void ConveyorBelt::ResetConveyourElements() {
    StopConveyorMovement();
    for (ConveyorElement& element : conveyorElements) {
        const auto first = std::find_if(startConveyorElements.begin(), startConveyorElements.end(),
                                        [&](const ConveyorElement& one) { return one.draggable == element.draggable; });
        if (!element.draggable || first == startConveyorElements.end()) continue;
        first->ResetPosition();
        // The old indices belong to the place the thing has just left, so its leg is worked out
        // again.
        SetConveyorElement(element);
    }
}

}  // namespace Framework::Custom
