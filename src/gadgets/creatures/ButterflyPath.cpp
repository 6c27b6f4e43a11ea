/*
 * Feeds the path follower one stretch at a time, from where the target is to the next corner.
 * StartMovement sets up the stretch, and MovementEnded draws a new speed and either goes on or
 * rests first. StartMovement does nothing until StartSetup has fetched the corners.
 */
#include "gadgets/creatures/ButterflyPath.h"

#include "engine/core/World.h"

namespace Framework::Custom {

void ButterflyPath::OnStart() {
    PathFollow::OnStart();
    StartMovement();
}

void ButterflyPath::StartSetup() {
    PathFollow::StartSetup();
    if (polygonCollider) _pathPoints = polygonCollider->GetPoints();
}

void ButterflyPath::IncrementPathIndex() {
    // It starts at -1, so the first goal is corner 0; with 4 corners, 3 is followed by 0.
    if (++_currentPathPointIndex >= static_cast<int>(_pathPoints.size())) _currentPathPointIndex = 0;
}

void ButterflyPath::SetCurrentPathPoint(float startX, float startY, float endX, float endY) {
    startPoint = {startX, startY, 0};
    endPoint = {endX, endY, 0};
}

void ButterflyPath::StartMovement() {
    if (_pathPoints.empty() || !polygonCollider) return;
    IncrementPathIndex();
    const Vector3 start = target->GetPosition();
    // The corners are relative to the collider, so moving it shifts the stretches still to come.
    const Vector3 end = polygonCollider->GetTransform().TransformPoint(_pathPoints[_currentPathPointIndex]);
    SetCurrentPathPoint(start.x, start.y, end.x, end.y);
    if (flip) FlipSprite();
    PathFollow::StartMovement();
}

void ButterflyPath::FlipSprite() { target->SetLocalScale({startPoint.x > endPoint.x ? 1.f : -1.f, 1}); }

// Also draws the seconds of a rest.
float ButterflyPath::GetRandomSpeed(float min, float max) const { return World::Get().random.Between(min, max); }

bool ButterflyPath::CheckIfMovementCanBePaused() const {
    return std::ranges::find(pausePositionsIndex, _currentPathPointIndex) != pausePositionsIndex.end();
}

void ButterflyPath::MovementEnded() {
    moveSpeed = GetRandomSpeed(speedIntervals.x, speedIntervals.y);
    if (CheckIfMovementCanBePaused()) {
        StopMovement();
        CallLater(&ButterflyPath::StartMovement, GetRandomSpeed(pauseTimeIntervals.x, pauseTimeIntervals.y));
    } else if (moveTime > 0) {
        StartMovement();
    } else {
        // All corners may lie in one point: not without end within one frame.
        CallLater(&ButterflyPath::StartMovement, 0);
    }
}

}  // namespace Framework::Custom
