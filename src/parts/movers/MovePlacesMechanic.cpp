#include "parts/movers/MovePlacesMechanic.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

Vector2 MovePlacesMechanic::Place::PositionOffset() const {
    return position ? Vector2(position->GetPosition()) + offset : offset;
}

void MovePlacesMechanic::OnStart() {
    for (size_t i = 0; i < places.size(); ++i)
        if (target && places[i].position && target->GetParent() == places[i].position.Get())
            currentPositionIndex = static_cast<int32_t>(i);
    // The room was left in the middle of a trip.
    if (std::exchange(isMoving, false)) MoveToRandomPosition();
}

void MovePlacesMechanic::SetIndex(int32_t index) {
    if (HasPlace(index)) currentPositionIndex = index;
}

void MovePlacesMechanic::SetUsability(int32_t index, Place::Usability usability) {
    if (HasPlace(index)) places[index].usability = usability;
}

bool MovePlacesMechanic::CheckUsablePlaces() {
    usablePlacesCount = static_cast<int32_t>(
        std::count_if(places.begin(), places.end(), [](auto& p) { return p.usability != Place::Usability::Never; }));
    return usablePlacesCount > 1;
}

bool MovePlacesMechanic::CheckUsability(int32_t index) {
    Place::Usability& usability = places[index].usability;
    if (usability == Place::Usability::Never) return false;
    if (usability == Place::Usability::Once) usability = Place::Usability::Never;
    return true;
}

void MovePlacesMechanic::MoveToNextPosition() {
    if (isMoving || !CheckUsablePlaces()) return;
    const int32_t next = HasPlace(currentPositionIndex + 1) ? currentPositionIndex + 1 : 0;
    if (!CheckUsability(next)) return;
    Leave(next);
    ChangeParent();
    StartMovement();
}

void MovePlacesMechanic::MoveToRandomPosition() {
    if (isMoving || !CheckUsablePlaces()) return;
    std::vector<int32_t> others;
    for (int32_t i = 0; HasPlace(i); ++i)
        if (i != currentPositionIndex && places[i].usability != Place::Usability::Never) others.push_back(i);
    const int32_t next = World::Get().random.Pick(others);
    CheckUsability(next);
    Leave(next);
    ChangeParent();
    StartMovement();
}

void MovePlacesMechanic::MoveToPosition(int32_t index) {
    if (!HasPlace(index) || isMoving || !CheckUsablePlaces() || !CheckUsability(index)) return;
    if (index == currentPositionIndex) return;
    Leave(index);
    StartMovement();
}

void MovePlacesMechanic::ForceMoveToPosition(int32_t index) {
    if (!HasPlace(index) || !target) return;
    KillTweens(*target);
    Leave(index);
    StartMovement();
}

void MovePlacesMechanic::Leave(int32_t index) {
    // What would have taken it away from here by itself.
    CancelCalls(&MovePlacesMechanic::MoveToRandomPosition);
    CancelCalls(&MovePlacesMechanic::MoveToNextPosition);
    if (HasPlace(currentPositionIndex)) places[currentPositionIndex].onLeftPoint.Invoke();
    currentPositionIndex = index;
}

void MovePlacesMechanic::ChangeParent() {
    const Place& place = places[currentPositionIndex];
    if (target) target->SetParent(place.setParent && place.position ? place.position.Get() : &GetTransform());
}

void MovePlacesMechanic::StartMovement() {
    if (!target) return;
    isMoving = true;
    onMovementStart.Invoke();
    const Place& place = places[currentPositionIndex];
    const Vector2 end = place.PositionOffset();
    TweenX(*target, end.x, place.moveToThisPointDuration).SetEase(place.moveCurveX);
    TweenY(*target, end.y, place.moveToThisPointDuration)
        .SetEase(place.moveCurveY)
        .OnComplete(this, &MovePlacesMechanic::StopMovement);
    const bool goesRight = place.position && target->GetPosition().x < place.position->GetPosition().x;
    target->SetLocalScale({goesRight ? -1.0f : 1.0f, 1});
}

void MovePlacesMechanic::StopMovement() {
    onMovementFinish.Invoke();
    if (HasPlace(currentPositionIndex)) {
        const Place& place = places[currentPositionIndex];
        place.onArrivedAtPoint.Invoke();
        if (autoMove || !place.isStay)
            CallLater(nextPositionIsRandom ? &MovePlacesMechanic::MoveToRandomPosition
                                           : &MovePlacesMechanic::MoveToNextPosition,
                      place.stayDuration);
    }
    isMoving = false;
}

}  // namespace Framework::Custom
