#include "parts/movers/PathFollow.h"

#include "engine/core/Time.h"
#include "engine/graphics/OrderByHeight.h"

namespace Framework::Custom {

void PathFollow::OnStart() { StartSetup(); }

void PathFollow::StartSetup() {
    if (!target) target = &GetTransform();
    initialPoint = target->GetPosition();
    sortingGroup = target->GetComponent<SortingGroup>();
}

void PathFollow::SetMovementFromToPositions(Transform* from, Transform* to) {
    if (!from || !to) return;
    startPoint = from->GetPosition();
    endPoint = to->GetPosition();
}

void PathFollow::ToggleMovement() {
    if (isOn)
        StopMovement();
    else
        StartMovement();
}

void PathFollow::StartMovement() {
    StopRoutine(_leg);
    moveTime = GetDistanceToNextPoint();
    // A leg without length is over before its routine has a handle, and the next one may have begun in there.
    const int leg = ++_legsStarted;
    const RoutineHandle started = StartRoutine(MoveToNextPoint());
    if (leg == _legsStarted) _leg = started;
}

void PathFollow::StopMovement() { StopRoutine(_leg); }

void PathFollow::MovementEnded() { StopMovement(); }

Vector3 PathFollow::GetNewPositionInTime(float share) const {
    return startPoint + (endPoint - startPoint) * std::clamp(share, 0.0f, 1.0f);
}

void PathFollow::SetNewPositionInTime() {
    if (target) target->SetPosition(GetNewPositionInTime(NormalizeCurrentTime()));
}

Routine PathFollow::MoveToNextPoint() {
    while (currentMoveTime < moveTime) {
        currentMoveTime += Time::Delta() * moveSpeed;
        co_await EndOfFrame{};
        if (sortingGroup && target)
            sortingGroup->SetSortingOrder(OrderByHeight::GetOrder(target->GetPosition().y + sortingOrderOffset));
        SetNewPositionInTime();
    }
    currentMoveTime = 0;
    MovementEnded();
}

float PathFollow::GetDistanceToNextPoint() const { return Distance(GetTransform().GetPosition(), endPoint); }

}  // namespace Framework::Custom
