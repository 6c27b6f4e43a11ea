/*
 * Turns wishes such as walking, sleeping or jumping into triggers on an Animator, and answers
 * which state that Animator is in. Wishes go through Lead and questions through IsPlaying, with
 * the same constants for both. OnCreate has to find the Animator first: until then wishes do
 * nothing and questions are answered with false.
 */
#pragma once

#include "engine/animation/Animator.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Names of states and of the triggers that lead to them: each pet's `AnimatorController` has all of them.
struct PetAnimationStateInfo {
    // Each text serves as trigger and as state name, so a controller must spell both alike, or the
    // question about that state stays false.
    static constexpr const char* ANIMATOR_IDLE_TRIGGER = "Idle";
    static constexpr const char* ANIMATOR_SIT_TRIGGER = "Sit";
    static constexpr const char* ANIMATOR_SLEEP_TRIGGER = "Sleep";
    static constexpr const char* ANIMATOR_WALK_TRIGGER = "Walk";
    static constexpr const char* ANIMATOR_RUN_TRIGGER = "Run";
    static constexpr const char* ANIMATOR_JUMP_TRIGGER = "Jump";
    static constexpr const char* ANIMATOR_DRAG_TRIGGER = "Drag";
};

/// Moves a pet's body, by the `Animator` beside it.
class PetAnimator : public Behaviour, private PetAnimationStateInfo {
public:
    WIRED void SetToIdle() { Lead(ANIMATOR_IDLE_TRIGGER); }
    WIRED void StartSitAnimation() { Lead(ANIMATOR_SIT_TRIGGER); }
    WIRED void StartSleepAnimation() { Lead(ANIMATOR_SLEEP_TRIGGER); }
    WIRED void StartWalkAnimation() { Lead(ANIMATOR_WALK_TRIGGER); }
    WIRED void StartRunAnimation() { Lead(ANIMATOR_RUN_TRIGGER); }
    WIRED void StartJumpAnimation() { Lead(ANIMATOR_JUMP_TRIGGER); }
    WIRED void StartDragAnimation() { Lead(ANIMATOR_DRAG_TRIGGER); }
    // Stopping asks for idle whatever is playing: StopSitAnimation called during a walk sends the
    // Idle trigger too.
    WIRED void StopSitAnimation() { SetToIdle(); }
    WIRED void StopSleepAnimation() { SetToIdle(); }
    WIRED void StopWalkAnimation() { SetToIdle(); }
    WIRED void StopRunAnimation() { SetToIdle(); }
    WIRED void StopDragAnimation() { SetToIdle(); }
    /// A jump ends by itself.
    WIRED void StopJumpAnimation() {}

    // Tells what the Animator reports, not what was asked for last, so it may lag behind a trigger
    // just sent.
    bool IsIdleAnimationPlaying() const { return IsPlaying(ANIMATOR_IDLE_TRIGGER); }
    bool IsWalkingAnimationPlaying() const { return IsPlaying(ANIMATOR_WALK_TRIGGER); }
    bool IsRunningAnimationPlaying() const { return IsPlaying(ANIMATOR_RUN_TRIGGER); }
    bool IsSitAnimationPlaying() const { return IsPlaying(ANIMATOR_SIT_TRIGGER); }
    bool IsSleepAnimationPlaying() const { return IsPlaying(ANIMATOR_SLEEP_TRIGGER); }
    bool IsJumpAnimationPlaying() const { return IsPlaying(ANIMATOR_JUMP_TRIGGER); }
    bool IsDragAnimationPlaying() const { return IsPlaying(ANIMATOR_DRAG_TRIGGER); }

    void OnCreate() override;

private:
    void Lead(const char* trigger) {
        // Stays silent without an Animator, as OnCreate has already logged that error.
        if (_animator) _animator->SetTrigger(trigger);
    }
    bool IsPlaying(const char* state) const { return _animator && _animator->GetStateName() == state; }

    Ref<Animator> _animator;
};

}  // namespace Framework::Custom
