/*
 * Flies a helicopter through take-off, flights picked at random and landing, with its sound
 * following each move. `_flyghtStates` is what is wanted and `_lastFlyghtState` what the running
 * move was started for. `TakeOff` and `Land` only change the wish while a move runs; when it ends,
 * `ExecuteNextanimation` compares the two and starts what comes next. Loading a room stops
 * everything and puts the helicopter back at its start.
 */
#include "travel/SimpleHelicopterControl.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void SimpleHelicopterControl::OnStart() {
    if (helicopter) _sortingGroup = helicopter->GetComponent<SortingGroup>();
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomLoaded.Add(this, &SimpleHelicopterControl::RoomManager_OnRoomLoaded);
}

void SimpleHelicopterControl::RoomManager_OnRoomLoaded(Rooms::Room*) {
    onReset.Invoke();
    StopRoutine(_volume);
    _flyghtStates = FlyghtStates::NONE;
    _isAnimationOn = false;
    if (!helicopter) return;
    // Tweens go before the position is set, or a running one would move the helicopter away again
    // and start the next move when it ends.
    KillTweens(*helicopter);
    SetSorting(takeOffAnimation);  // it may have flown behind the houses
    helicopter->SetLocalPosition(takeOffAnimation.StartPosition);
    helicopter->SetLocalScale(Vector3::one);
}

void SimpleHelicopterControl::TakeOff() {
    _flyghtStates = FlyghtStates::TAKEOFF;
    // The wish is already noted, and the end of the running move will act on it. Starting at once
    // would make the helicopter jump.
    if (_isAnimationOn) return;
    TurnOnEngine();
    ExecuteAnimation();
}

void SimpleHelicopterControl::Land() {
    _flyghtStates = FlyghtStates::LAND;
    if (!_isAnimationOn) ExecuteAnimation();
}

void SimpleHelicopterControl::TurnOnEngine() {
    if (helicopterAudioSource) helicopterAudioSource->Play();
    onEngineStart.Invoke();
}

void SimpleHelicopterControl::TurnOffEngine() {
    onEngineStop.Invoke();
    if (helicopterAudioSource) helicopterAudioSource->Stop();
}

// Moves ---------------------------------------------------------------------------------------------------------------

void SimpleHelicopterControl::ExecuteAnimation() {
    switch (_flyghtStates) {
        case FlyghtStates::FLYGHTS:
            // Without any flights no move starts and `_isAnimationOn` stays false, so the
            // helicopter waits where the take-off ended and `Land` can begin immediately.
            if (!flyAnimations.empty()) DoAnimation(World::Get().random.Pick(flyAnimations));
            break;
        case FlyghtStates::LAND:
            DoAnimation(landAnimation);
            break;
        case FlyghtStates::TAKEOFF:
            onTakeOff.Invoke();
            DoAnimation(takeOffAnimation);
            break;
        case FlyghtStates::NONE:
            break;
    }
}

void SimpleHelicopterControl::DoAnimation(const MoveAnimation& move) {
    if (!helicopter) return;
    _isAnimationOn = true;
    // Kept for `ExecuteNextanimation`, which can tell by it whether somebody has asked for
    // something else since.
    _lastFlyghtState = _flyghtStates;
    KillTweens(*helicopter);
    SetSorting(move);
    helicopter->SetLocalPosition(move.StartPosition);
    helicopter->SetLocalScale({move.StartScale.x, move.StartScale.y, 1});
    // Only this tween leads on to the next move. The scale may end earlier; if it takes longer,
    // the next move cuts it off.
    TweenLocalPosition(*helicopter, move.EndPosition, move.MovementTime)
        .SetEase(move.TransformEase)
        .SetDelay(move.StartMoveDelay)
        .OnComplete(this, &SimpleHelicopterControl::ExecuteNextanimation);
    // Starts at once, without the delay that the movement has.
    TweenScale(*helicopter, Vector3(move.EndScale.x, move.EndScale.y, 1), move.ScaleTime).SetEase(move.ScaleEase);
    // Two of these routines would both set the volume, each by its own curve.
    StopRoutine(_volume);
    _volume = StartRoutine(UpdateVolumeOverTime(move.MovementTime, move.soundCurve, move.StartMoveDelay));
}

void SimpleHelicopterControl::SetSorting(const MoveAnimation& move) {
    if (!_sortingGroup) return;
    _sortingGroup->SetSortingOrder(move.sortingOrder);
    _sortingGroup->SetSortingLayerId(move.sortingLayer);
}

void SimpleHelicopterControl::ExecuteNextanimation() {
    _isAnimationOn = false;
    // Steps on by itself only if the wish is unchanged. After a take-off come flights, one after
    // another. If `Land` is called during one, the states differ, nothing is advanced here, and
    // the landing is played next. When that ends, `onLand` is told and NONE stops the chain.
    if (_lastFlyghtState == _flyghtStates) {
        if (_flyghtStates == FlyghtStates::TAKEOFF) {
            _flyghtStates = FlyghtStates::FLYGHTS;
        } else if (_flyghtStates == FlyghtStates::LAND) {
            onLand.Invoke();
            _flyghtStates = FlyghtStates::NONE;
        }
    }
    ExecuteAnimation();
}

// The curve is taken by value because the routine runs on long after the call has returned. If
// `seconds` is 0 the loop is skipped, and nothing is divided by it.
Routine SimpleHelicopterControl::UpdateVolumeOverTime(float seconds, AnimationCurve curve, float delay) {
    co_await Seconds{delay};
    for (float elapsed = 0; elapsed < seconds;) {
        elapsed += Time::Delta();
        co_await EndOfFrame{};
        if (helicopterAudioSource)
            helicopterAudioSource->SetVolume(std::clamp(curve.Evaluate(elapsed / seconds), 0.f, 1.f));
        co_await NextFrame{};
    }
}

}  // namespace Framework::Custom
