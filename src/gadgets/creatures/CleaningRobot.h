#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/physics/PolygonCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/sound/AudioController.h"
#include "parts/movers/PathFollow.h"

namespace Framework::Custom {

class DraggableKiller;

/// A vacuum cleaner that drives by itself: along the corners of a polygon, from the second one on, and back to where it
/// stood. On its way the `DraggableKiller` below it is switched on. Whoever sits on it rides along.
class CleaningRobot final : public PathFollow, public IComeToRest {
public:
    Ref<PolygonCollider2D> polygonCollider;
    Ref<AudioClip> loopSound;
    std::vector<Vector2> pathPoints;
    /// The corner that it is heading for; 0 at rest.
    int32_t currentPositionIndex = 0;
    FrameworkEvent roundStarted, roundEnded;

    /// Begins a round. While it is on one nothing happens.
    WIRED void StartMovement() override;
    /// Ends the round: it stands at its place at once.
    WIRED void ResetPosition();
    void SetPathPoint(Vector3 start, Vector3 stop);
    void SetNextMovementPath();

    void OnStart() override;
    void StartSetup() override;
    void MovementEnded() override;
    /// It is saved at its place, with the area below it off.
    void ComeToRest() override { GoHome(); }

private:
    void GetPolygonPoints();
    Vector3 GetPoint(int index) const;
    void DriveNextLeg();
    void GoHome();
    void EndRound();
    void PlayLoopSound();
    void StopLoopSound();

    bool _isOnRound = false;
    Ref<DraggableKiller> _draggableKiller;
    Ref<AudioController> _hum;
};

}  // namespace Framework::Custom
