/*
 * Leads each shot from the tap on the cue ball to the animator's trigger. The tap locks the ball
 * and starts the routine that shows and swings the cue; the end of the swing back counts as the
 * hit, sets the trigger and moves on to the next shot. The clips then unlock the ball or end the
 * game, which sets the shot number back to 0.
 */
#include "minigames/PoolTable.h"

#include <algorithm>

#include "engine/core/World.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

/// From the beginning of the strike until the cue is put away.
static constexpr float kStrikeSeconds = 1.5f;

void PoolTable::OnStart() {
    // All three lists are read with the same shot number, so they must be equally long and not
    // empty. One faulty game is enough to leave the table without handlers.
    const auto isComplete = [](const PoolAnimation& game) {
        const size_t shots = game.animationTriggers.size();
        return shots && game.cueRodPositions.size() == shots && game.cueRodRotations.size() == shots;
    };
    auto* strike = cueRodTransform ? cueRodTransform->GetComponent<Actions::ActionTransform>() : nullptr;
    if (poolAnimations.empty() || !std::ranges::all_of(poolAnimations, isComplete) ||
        defaultBallSorting.size() < balls.size() || !cueBallClickable || !cueRodParent || !strike || !animator)
        return Debug::LogError("Lacks a part of the table, or one of its lists is too short", this);
    strike->m_transform.OnRevertEnd.Add(this, &PoolTable::CueBallHit);
    cueBallClickable->onPointerTap.Add(this, &PoolTable::CueBallTapped);
    // The room may have been saved during a shot.
    cueRodTransform->GetGameObject().SetActive(false);
    EnableDisableBalls(true);
    SetDefaultBallSorting();
    SetCueBallTouchable(true);
}

void PoolTable::CueBallTapped() {
    // A game is chosen only before its first shot and kept until CurrentAnimationEnded. One with
    // three shots uses the numbers 0 to 2; at 3 a tap is refused.
    if (_currentAnimationState == 0) _currentAnimation = World::Get().random.Pick(poolAnimations);
    if (_currentAnimationState >= _currentAnimation.animationTriggers.size())
        return Debug::LogError("The last shot has not ended the game", this);
    // The shot number rises only at the hit, so a second tap before it would play the same shot
    // twice.
    SetCueBallTouchable(false);
    StartRoutine(MoveCueRod());
}

Routine PoolTable::MoveCueRod() {
    cueRodParent->SetLocalAngle(_currentAnimation.cueRodRotations[_currentAnimationState]);
    cueRodParent->SetLocalPosition(_currentAnimation.cueRodPositions[_currentAnimationState]);
    cueRodTransform->GetGameObject().SetActive(true);
    co_await Seconds{waitTimeBetweenTapAndCueRodMovement};
    // CueBallHit takes this back, so each swing sets one trigger at most.
    _isStriking = true;
    cueRodTransform->GetComponent<Actions::ActionTransform>()->Execute();
    co_await Seconds{kStrikeSeconds};
    // With a wait of 0.5 seconds the cue disappears 2 seconds after the tap.
    cueRodTransform->GetGameObject().SetActive(false);
}

void PoolTable::CueBallHit() {
    // A swing that the room's save has cut short ends some time later, and strikes nothing.
    if (!std::exchange(_isStriking, false)) return;
    animator->SetTrigger(_currentAnimation.animationTriggers[_currentAnimationState]);
    ++_currentAnimationState;
}

void PoolTable::CurrentAnimationEnded() {
    _currentAnimationState = 0;
    EnableDisableBalls(false);
    StartRoutine(WaitAndEnableBalls());
}

Routine PoolTable::WaitAndEnableBalls() {
    co_await RealSeconds{waitBeforeResetingPool};
    EnableDisableBalls(true);
}

void PoolTable::EnableDisableBalls(bool enable) {
    for (const auto& ball : Live(balls)) ball->SetEnabled(enable);
}

void PoolTable::SetDefaultBallSorting() {
    // Needs an entry for each ball, which OnStart checks.
    for (size_t i = 0; i < balls.size(); ++i) SetSortingForBall(static_cast<int32_t>(i), defaultBallSorting[i]);
}

void PoolTable::SetSortingForBall(int32_t ballIndex, int32_t sorting) {
    // The number comes from a clip, so it is checked here: with 16 balls, 0 to 15 are allowed. An
    // empty entry in the list is passed over.
    if (ballIndex < 0 || ballIndex >= static_cast<int32_t>(balls.size()))
        return Debug::LogError("There is no ball " + std::to_string(ballIndex), this);
    if (balls[ballIndex]) balls[ballIndex]->SetSortingOrder(sorting);
}

void PoolTable::SetCueBallTouchable(bool isTouchable) const {
    if (auto* collider = cueBallClickable ? cueBallClickable->GetComponent<Collider2D>() : nullptr)
        collider->SetEnabled(isTouchable);
}

void PoolTable::Play(const Ref<Actions::ActionAudioControl>& sound) {
    if (sound) sound->Execute();
}

}  // namespace Framework::Custom
