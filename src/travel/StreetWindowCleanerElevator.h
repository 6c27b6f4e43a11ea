#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A window cleaner's platform on the front of a house. Each tap on the lever takes it one stop further, down to the
/// last one and up again, and the rope follows it.
class StreetWindowCleanerElevator : public Behaviour, public IComeToRest {
public:
    /// The lever's angle at the first and at the last stop.
    Vector2 leverRotationLimit{-45, 45};
    /// At least two.
    int32_t floorCount = 3;
    /// How high the platform hangs in the world, at the last stop and at the first one.
    Vector2 verticalGlobalLimit;
    /// The stop where it is; 0 is the highest.
    int32_t currentStateIndex = 0;
    /// 1 on the way down, -1 on the way up.
    int32_t direction = 1;
    Ref<Clickable> leverClickable;
    Ref<Transform> leverToRotate;
    /// The platform.
    Ref<Transform> verticalTarget;
    /// Hangs down from its own place. Its picture lies below it.
    Ref<Transform> ropeToScale;
    Ref<AudioClip> movingTargetAudiClip;

    float GetRotationByCurrentState() const;
    float GetYPositionByCurrentState() const;
    /// How long the rope is when the platform hangs there.
    float CalculateRopeYScale(float goToYPosition) const;

    void OnStart() override;
    /// Whoever rides on it is there at once.
    void ComeToRest() override;

private:
    void LeverClickable_onPointerTap();
    void CalculateCurrentStateIndex();
    void MoveLeverToNextState();
    void MoveTargetToNextState();
    void StopMovingSound();

    Ref<AudioController> _movingTargetAudioController;
    float _ropeSpriteHeight = 0;
    Tween _leverTween, _platformTween, _ropeTween;
};

}  // namespace Framework::Custom
