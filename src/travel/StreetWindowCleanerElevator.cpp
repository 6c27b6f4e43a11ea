/*
 * Moves a platform by one stop for each tap on its lever. The tap first settles the new stop, and
 * from that index come the lever's angle, the platform's height and the rope's scale, so the order
 * of the three calls matters. All three tweens last the same time, and ComeToRest takes them to
 * their end at once.
 */
#include "travel/StreetWindowCleanerElevator.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr float kSecondsFromStopToStop = 1;

void StreetWindowCleanerElevator::OnStart() {
    _movingTargetAudioController = ReserveSoundAt(*this, movingTargetAudiClip);
    if (leverClickable)
        leverClickable->onPointerTap.Add(this, &StreetWindowCleanerElevator::LeverClickable_onPointerTap);
    if (!ropeToScale) return;
    const auto* picture = ropeToScale->GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    // The height at a scale of 1, by which the rope's scale is worked out. While it is 0 the rope
    // isn't moved, which also keeps the division from a zero.
    if (picture && picture->GetSprite())
        _ropeSpriteHeight = picture->GetSprite()->GetSize().y;
    else
        Debug::LogWarning(ropeToScale->GetName() + " needs to have a SpriteRendere!", this);
}

void StreetWindowCleanerElevator::LeverClickable_onPointerTap() {
    CalculateCurrentStateIndex();
    MoveLeverToNextState();
    MoveTargetToNextState();
}

void StreetWindowCleanerElevator::CalculateCurrentStateIndex() {
    currentStateIndex += direction;
    // Past either end it turns round and goes to the neighbouring stop, so no tap is lost. With
    // three floors the stops run 0, 1, 2, 1, 0, 1.
    if (currentStateIndex >= floorCount) {
        direction = -1;
        currentStateIndex = floorCount - 2;
    } else if (currentStateIndex < 0) {
        direction = 1;
        currentStateIndex = 1;
    }
}

float StreetWindowCleanerElevator::GetRotationByCurrentState() const {
    const Vector2 limit = leverRotationLimit;
    // Three floors have two gaps, so -45 to 45 gives -45, 0 and 45. A single floor would divide by
    // zero.
    return limit.x + (limit.y - limit.x) / float(floorCount - 1) * float(currentStateIndex);
}

float StreetWindowCleanerElevator::GetYPositionByCurrentState() const {
    const Vector2 limit = verticalGlobalLimit;
    // Counts down from the upper limit: with limits of 2 and 8 and three floors, the heights are
    // 8, 5 and 2.
    return limit.y - (limit.y - limit.x) / float(floorCount - 1) * float(currentStateIndex);
}

float StreetWindowCleanerElevator::CalculateRopeYScale(float goToYPosition) const {
    // A rope that hangs from 10 down to 2 with a picture 4 high needs a scale of 2.
    return (ropeToScale->GetPosition().y - goToYPosition) / _ropeSpriteHeight;
}

void StreetWindowCleanerElevator::MoveLeverToNextState() {
    if (!leverToRotate) return;
    _leverTween.Kill();
    _leverTween = TweenLocalRotation(*leverToRotate, {0, 0, GetRotationByCurrentState()}, kSecondsFromStopToStop)
                      .SetEase(Ease::BackOut);
}

void StreetWindowCleanerElevator::MoveTargetToNextState() {
    if (!verticalTarget) return;
    if (_movingTargetAudioController) _movingTargetAudioController->Play();
    const float y = GetYPositionByCurrentState();
    // A tap may come on the way. The old tween has to go, or two would pull the platform to
    // different stops.
    _platformTween.Kill();
    _platformTween = TweenY(*verticalTarget, y, kSecondsFromStopToStop)
                         .SetEase(Ease::Linear)
                         .OnComplete(this, &StreetWindowCleanerElevator::StopMovingSound);
    if (!ropeToScale || _ropeSpriteHeight <= 0) return;
    _ropeTween.Kill();
    // Linear and as long as the platform's tween, so that the rope's end stays with the platform
    // all the way.
    _ropeTween = TweenScaleY(*ropeToScale, CalculateRopeYScale(y), kSecondsFromStopToStop).SetEase(Ease::Linear);
}

void StreetWindowCleanerElevator::StopMovingSound() {
    if (_movingTargetAudioController) _movingTargetAudioController->Stop();
}

void StreetWindowCleanerElevator::ComeToRest() {
    for (Tween* tween : {&_leverTween, &_platformTween, &_ropeTween}) tween->Kill(KillMode::Complete);
}

}  // namespace Framework::Custom
