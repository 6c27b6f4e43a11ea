#pragma once

#include "engine/animation/Animator.h"
#include "engine/graphics/SpriteRenderer.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A billiards table that plays by itself: each tap on the cue ball is the next shot of a game that was thought out before.
/// The animator moves the balls. Through a `PoolEventTransmitter` its clips let the cue ball be tapped again after a shot,
/// and end the game after the last one; then the balls are gone for a moment, and lie as at first.
class PoolTable : public Behaviour {
public:
    /// One game. Each list has an entry for each shot.
    struct RECORD PoolAnimation {
        /// Where the cue is, and its angle.
        std::vector<Vector2> cueRodPositions;
        std::vector<float> cueRodRotations;
        /// What leads the animator to the shot.
        std::vector<std::string> animationTriggers;
    };

    /// Seconds from the tap until the cue strikes.
    float waitTimeBetweenTapAndCueRodMovement = 0.5f;
    /// Seconds without balls after a game.
    float waitBeforeResetingPool = 3;
    Ref<Clickable> cueBallClickable;
    /// The parent is where the cue is needed. The cue itself is seen only during a shot; its `ActionTransform` swings it
    /// away from the ball and back.
    Ref<Transform> cueRodParent, cueRodTransform;
    Ref<Animator> animator;
    Ref<Actions::ActionAudioControl> breakBallsSound, ballsHitSound, ballInPocketSound, mouseThrowBallSound,
        mouseNotThrowBallSound;
    std::vector<Ref<SpriteRenderer>> balls;
    /// Of each ball, at first.
    std::vector<int32_t> defaultBallSorting;
    std::vector<PoolAnimation> poolAnimations;

    // Called by the clips.
    WIRED void PlayBreakBallsSound() { Play(breakBallsSound); }
    WIRED void PlayBallsHitSound() { Play(ballsHitSound); }
    WIRED void PlayBallInPocketSound() { Play(ballInPocketSound); }
    WIRED void PlayMouseThrowBackSound() { Play(mouseThrowBallSound); }
    WIRED void PlayMouseNotThrowBackSound() { Play(mouseNotThrowBallSound); }
    /// The next shot may come.
    WIRED void SetColliderEnabled() { SetCueBallTouchable(true); }
    WIRED void CurrentAnimationEnded();
    WIRED void EnableDisableBalls(bool enable);
    WIRED void SetDefaultBallSorting();
    WIRED void SetSortingForBall(int32_t ballIndex, int32_t sorting);

    void OnStart() override;

private:
    static void Play(const Ref<Actions::ActionAudioControl>& sound);
    void SetCueBallTouchable(bool isTouchable) const;
    void CueBallTapped();
    Routine MoveCueRod();
    void CueBallHit();
    Routine WaitAndEnableBalls();

    PoolAnimation _currentAnimation;
    size_t _currentAnimationState = 0;  // the next shot
    bool _isStriking = false;
};

}  // namespace Framework::Custom
