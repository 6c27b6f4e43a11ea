#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"

namespace Framework::Custom {

/// Sends an object on a round trip: along a soft curve through random places, and back to where it started. A touch can
/// let it dash off on a new one, until it has calmed down.
class SmoothTransformMovement : public Behaviour {
public:
    // Where the places of the road lie, from the smallest to the largest, in the world.
    Vector2 xPosRange, yPosRange;
    Ref<Transform> transformToMove;
    /// Seconds for each unit of the way.
    float durationMultiplier = 0.8f;
    /// Its picture looks where it goes. `flipX` is how the picture is mirrored on the way to the right.
    bool useFlipping = false;
    bool flipX = false;
    /// Seconds for each unit when it has just been startled.
    float onTapDurationMultiplier = 0.2f;

    Event<> OnMovementStarted, OnMovementEnded;

    /// The road begins and ends here.
    UNSAVED Vector3 startPosition;
    /// Seconds for each unit at this moment.
    UNSAVED float duration = 0.9f;

    /// In place of the road that it is on, if any.
    WIRED void StartMovement();
    /// It stays where it is, and the road doesn't count as ended.
    WIRED void StopMovement();
    /// Dashes off on a new road and needs this many seconds to calm down.
    WIRED void SpeedUpMovement(float slowDownDelay);
    WIRED void SlowDownMovement() { duration = durationMultiplier; }

    std::vector<Vector2> GenerateRoad(const Transform& object) const;
    /// Cuts all corners but the ends.
    static std::vector<Vector2> Chaikin(const std::vector<Vector2>& points);

    void OnStart() override { SlowDownMovement(); }

private:
    Routine FlyAnimation(Ref<Transform> object, std::vector<Vector2> road);
    Routine YSlowDown(float slowDownDuration);

    RoutineHandle _road;
};

}  // namespace Framework::Custom
