#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include "engine/math/AnimationCurve.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// Moves something from place to place, one trip at a time: a gull from post to post. What it carries looks to the left,
/// and is mirrored as a whole on the way to the right.
class MovePlacesMechanic : public Behaviour {
public:
    struct RECORD Place {
        enum class Usability : int32_t {
            Always = 0,
            Once = 1,  // it becomes `Never` when it is chosen
            Never = 2
        };

        Ref<Transform> position;
        Vector2 offset;
        /// Seconds before it moves on by itself.
        float stayDuration = 1;
        /// Seconds on the way here.
        float moveToThisPointDuration = 2;
        AnimationCurve moveCurveX, moveCurveY;
        /// The target hangs below this place when it has been chosen as the next or a random one.
        bool setParent = false;
        /// It doesn't move on from here by itself, unless `autoMove` says so.
        bool isStay = true;
        Usability usability = Usability::Always;
        FrameworkEvent onArrivedAtPoint, onLeftPoint;

        Vector2 PositionOffset() const;
    };

    std::vector<Place> places;
    /// Where the target is, or where it is going.
    int32_t currentPositionIndex = 0;
    Ref<Transform> target;
    bool autoMove = false;
    bool nextPositionIsRandom = true;
    bool isMoving = false;
    int32_t usablePlacesCount = 0;
    FrameworkEvent onMovementStart, onMovementFinish;

    int32_t GetCurrentIndex() const { return currentPositionIndex; }
    // Numbers that no place has change nothing.
    WIRED void SetIndex(int32_t index);
    WIRED void SetUsability(int32_t index, Place::Usability usability);

    // None of these does anything during a trip, or where there is no other place to go.
    WIRED void MoveToNextPosition();
    WIRED void MoveToRandomPosition();
    WIRED void MoveToPosition(int32_t index);
    /// Always, also in the middle of a trip.
    WIRED void ForceMoveToPosition(int32_t index);

    void OnStart() override;

private:
    bool HasPlace(int32_t index) const { return index >= 0 && index < static_cast<int32_t>(places.size()); }
    bool CheckUsablePlaces();
    bool CheckUsability(int32_t index);
    void Leave(int32_t index);
    void ChangeParent();
    void StartMovement();
    void StopMovement();
};

}  // namespace Framework::Custom
