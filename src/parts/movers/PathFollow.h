#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/math/Vector.h"

namespace Framework::Custom {

/// What travels in straight legs, at a steady speed: a robot on its round, a butterfly between two flowers. Whoever
/// derives from it sets both ends of a leg, starts it, and decides in `MovementEnded` what comes then. Lower down it is
/// drawn farther in front.
class PathFollow : public Behaviour {
public:
    /// Added to the height at which it is drawn among the others.
    float sortingOrderOffset = 0;
    /// What moves; its own object unless something else is set.
    Ref<Transform> target;
    /// Where the target stood when everything began.
    UNSAVED Vector3 initialPoint;
    // The leg, in the world.
    UNSAVED Vector3 endPoint;
    UNSAVED Vector3 startPoint;
    UNSAVED bool isOn = false;
    /// Units per second.
    float moveSpeed = 1.2f;
    /// How much of the leg lies behind it, and its whole length.
    float currentMoveTime = 0;
    UNSAVED float moveTime = 1;
    UNSAVED Ref<SortingGroup> sortingGroup;

    void OnStart() override;
    virtual void StartSetup();
    /// The next leg leads from the one to the other.
    WIRED virtual void SetMovementFromToPositions(Transform* from, Transform* to);
    /// Goes on with the time that the last leg has left, if it was stopped. A leg that is under way ends.
    virtual void StartMovement();
    /// It stays where it is.
    virtual void StopMovement();
    /// The target has arrived. The next leg may be started here.
    virtual void MovementEnded();
    virtual Vector3 GetNewPositionInTime(float share) const;

    WIRED void ToggleMovement();
    void SetNewPositionInTime();
    Routine MoveToNextPoint();
    /// From its own object, whatever the target is.
    float GetDistanceToNextPoint() const;
    void ResetTimer() { currentMoveTime = 0; }
    float NormalizeCurrentTime() const { return moveTime > 0 ? currentMoveTime / moveTime : 1; }

private:
    RoutineHandle _leg;
    int _legsStarted = 0;
};

}  // namespace Framework::Custom
