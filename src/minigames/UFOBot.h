#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider2D.h"
#include "engine/tween/Tween.h"
#include "framework/sound/AudioController.h"

namespace Framework::Custom {

class ArcadeUFOGame;

/// A saucer of an `ArcadeUFOGame`. It flies from the upper edge of the sky to a lower corner, and tumbles down when it
/// is hit.
class UFOBot : public Behaviour {
public:
    Ref<ArcadeUFOGame> ufoOwner;
    float ufoDistanceToFlyOnY = 1.856f;
    /// Where it begins, and waits while it is hidden.
    float ufoStartingYPosition = 3.065f;
    /// Seconds.
    float flyingDuration = 0;
    // On the left (x) and on the right (y): where a flight ends, and where it begins.
    Vector2 limitsOnX, ufoStartingXPosition;
    /// A trigger between the two halves of the sky.
    Ref<Collider2D> leftRightDelimiterCollider;
    /// Seconds of its fall.
    float collapsingDuration = 0.3f;
    Ref<AudioClip> shootUfoAudioClip;

    /// Flying or falling.
    bool IsUsed() const { return _isUsed; }
    bool IsInLeftPart() const { return _isInLeftPart; }
    /// Of this flight.
    int32_t GetHitPoints() const { return _hitPoints; }

    /// To the upper edge, on any side.
    WIRED void SetUfoStartingPosition();
    WIRED void MoveUfoRandomly();
    WIRED void UfoStartMoving();
    WIRED void ShootUfo();
    WIRED void CollapseUfo();
    /// Its flight is over. It stays there until it is needed again.
    WIRED void ResetUfo();
    WIRED void Hide();

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    float GetRandomXPosition();
    float GetLowestPosition() const { return ufoStartingYPosition - ufoDistanceToFlyOnY; }

    Ref<AudioController> _ufoAudioController;
    Tween _ufoMovingTween;
    bool _isUsed = false, _isInLeftPart = false, _isCollapsing = false;
    int32_t _hitPoints = 0;
};

}  // namespace Framework::Custom
