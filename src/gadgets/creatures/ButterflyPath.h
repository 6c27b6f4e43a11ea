#pragma once

#include "engine/physics/PolygonCollider2D.h"
#include "parts/movers/PathFollow.h"

namespace Framework::Custom {

/// A butterfly: it flies round the corners of a polygon, each way at another speed, and rests at some of them.
class ButterflyPath final : public PathFollow {
public:
    Ref<PolygonCollider2D> polygonCollider;
    /// From the slowest to the fastest.
    Vector2 speedIntervals{1, 1};
    /// Seconds, from the shortest rest to the longest.
    Vector2 pauseTimeIntervals{1, 1};
    /// The numbers of the corners where it rests.
    std::vector<int32_t> pausePositionsIndex;
    /// Its picture looks to the left.
    bool flip = true;

    WIRED void SetCurrentPathPoint(float startX, float startY, float endX, float endY);
    WIRED void IncrementPathIndex();
    float GetRandomSpeed(float min, float max) const;

    void OnStart() override;
    void StartSetup() override;
    void StartMovement() override;
    void MovementEnded() override;

private:
    bool CheckIfMovementCanBePaused() const;
    void FlipSprite();

    std::vector<Vector2> _pathPoints;
    int _currentPathPointIndex = -1;
};

}  // namespace Framework::Custom
