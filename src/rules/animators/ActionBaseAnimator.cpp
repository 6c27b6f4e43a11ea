/*
 * Walks through numbered states in a coroutine. Execute and Revert set index, direction and
 * switch, StartRun launches Play, and Play steps until the index leaves the list, where
 * HandleAnimationComplete applies the end behaviour. A run is known by its number in `_run`: once
 * that is 0 or a newer number, the older coroutine quits at its next check. Listeners are called
 * in mid-step and may give commands themselves, so the number is compared again afterwards.
 */
#include "rules/animators/ActionBaseAnimator.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"

namespace Framework::Actions {

// Commands -----------------------------------------------------------------------------------------------------------

void ActionBaseAnimator::Execute() {
    if (!IsEnabled()) return;
    // Before the first state, so that the first step shows state 0.
    if (rewindOnStart) _currentIndex = -1;
    SetOn(true);
    Tell(OnAnimationExecute, animationExecute);
    lastCommand = stepByStep ? LastCommand::None : LastCommand::Execute;
    // A run under way keeps the direction it began with, which Play holds as a parameter.
    if (IsRunning()) return;
    if (endBehaviour != AnimCompleteActions::PingPong) direction = 1;
    StartRun();
}

void ActionBaseAnimator::Revert() {
    if (!IsEnabled()) return;
    // From state 0 a step back would leave the list at once; with 4 states it starts from 4
    // instead, so the first step shows 3.
    if (_currentIndex == 0) _currentIndex = GetAnimationStatesCount();
    if (rewindOnStart) _currentIndex = GetAnimationStatesCount() - 1;
    direction = -1;
    SetOn(false);
    Tell(OnAnimationRevert, animationRevert);
    lastCommand = stepByStep ? LastCommand::None : LastCommand::Revert;
    if (!IsRunning()) StartRun();
}

void ActionBaseAnimator::ExecuteRevert() {
    if (direction > 0)
        Execute();
    else if (direction < 0)
        Revert();
}

void ActionBaseAnimator::Toggle() {
    if (!IsEnabled()) return;
    if (!IsRunning()) return StartRun();
    // Play sees the changed number after its wait and quits; index and direction stay, so StartRun
    // can go on from here.
    _run = 0;
    SetOn(false);
    Tell(OnAnimationPause, animationPause);
    lastCommand = LastCommand::None;
}

void ActionBaseAnimator::Pause() {
    if (IsRunning()) Toggle();
}

void ActionBaseAnimator::Resume() {
    if (!IsRunning()) Toggle();
}

void ActionBaseAnimator::ResetAnimation(bool updateVisualState) {
    _currentIndex = 0;
    direction = 1;
    if (IsRunning()) {
        _run = 0;
        TellEnd();
    }
    if (updateVisualState) Display(0, 1);
    if (updateColliders) UpdateColliders();
}

void ActionBaseAnimator::UpdateColliders() {
    if (auto* draggable = GetComponent<Draggable>())
        draggable->CalculateColliders(true, true);
    else if (auto* clickable = GetComponent<Clickable>())
        clickable->CalculateColliders();
    else
        Debug::LogWarning(GetType().fullName + " no draggable found to update colliders on: " + GetName(), this);
}

void ActionBaseAnimator::Display(int newIndex, int newDirection) {
    if (newIndex != -1) _currentIndex = newIndex;
    if (newDirection != 0) direction = newDirection;
    if (_currentIndex >= 0 && _currentIndex < GetAnimationStatesCount())
        SetDisplayedItem();
    else
        Debug::LogWarning(
            "Incorrect Sprite index given to Display for " + std::string(GetShortName()) + " on " + GetName(), this);
}

void ActionBaseAnimator::OnStart() {
    // After a finished run the index may be -1 or the count: 4 of 4 becomes 3. An empty list gives
    // -1, a case std::clamp doesn't allow.
    _currentIndex = std::min(std::max(_currentIndex, 0), GetAnimationStatesCount() - 1);
    Init();
    if (lastCommand == LastCommand::Revert)
        Revert();
    else if (lastCommand == LastCommand::Execute)
        Execute();
}

// What it tells ------------------------------------------------------------------------------------------------------

void ActionBaseAnimator::Tell(const Delegate& event, const FrameworkEvent& wired) {
    if (!dispatchEvents) return;
    event(this, _currentIndex, GetAnimationStatesCount());
    wired.Invoke();
}

void ActionBaseAnimator::TellExecuteEnd() {
    SetOn(true);
    Tell(OnAnimationExecuteEnd, animationExecuteEnd);
}

void ActionBaseAnimator::TellRevertEnd() {
    SetOn(false);
    Tell(OnAnimationRevertEnd, animationRevertEnd);
}

void ActionBaseAnimator::TellEnd() {
    _animationCycleEnded = true;
    Tell(OnAnimationEnd, animationEnd);
}

int ActionBaseAnimator::ChooseState() const {
    return random ? World::Get().random.Integer(0, GetAnimationStatesCount()) : _currentIndex;
}

void ActionBaseAnimator::SetDisplayedItem() {
    // Lets the next step wait again, even if nothing can be shown now.
    _animationCycleEnded = false;
    if (!ShowState()) return;
    Tell(OnAnimationChange, animationChange);
    // Single steps refit here for each picture; longer runs do it at their end, in
    // HandleAnimationComplete.
    if (dispatchEvents && stepByStep && updateColliders) UpdateColliders();
}

// Runs ---------------------------------------------------------------------------------------------------------------

void ActionBaseAnimator::StartRun() {
    if (!IsActiveAndEnabled()) return;
    const int run = _run = ++_lastRun;
    // An empty handle counts as running, so a listener's Execute or Revert within the call below
    // doesn't start a second run.
    _routine = {};
    const RoutineHandle routine = StartRoutine(Play(run, direction >= 0, std::exchange(_isRestarting, false)));
    // It may have come to its end within the call, and another one may have begun.
    if (_run == run) _routine = routine;
}

Routine ActionBaseAnimator::Play(int run, bool isForward, bool waitsFirst) {
    const auto getLast = [this, isForward] { return isForward ? GetAnimationStatesCount() - 1 : 0; };
    Tell(OnAnimationStart, animationStart);
    // The way back begins at the first state at least, and the way forward at the last one at most.
    _currentIndex = isForward ? std::min(_currentIndex, GetAnimationStatesCount() - 1) : std::max(_currentIndex, 0);
    // A random run doesn't move the index and so has no end of its own; with an empty list the
    // loop is skipped.
    while (_run == run && GetAnimationStatesCount() > 0) {
        const bool isAtLast = !random && _currentIndex == getLast();
        // The last state gets no wait here: 3 states from 0 take two intervals to reach 2, then
        // the run completes directly. After a told end the first step is immediate too, unless the
        // run follows its own end.
        if (std::exchange(waitsFirst, false) || (!_animationCycleEnded && !isAtLast)) {
            co_await Seconds{changeInterval};
            if (_run != run) co_return;
        }
        if (!random) _currentIndex += isForward ? 1 : -1;
        if (!random && (_currentIndex < 0 || _currentIndex >= GetAnimationStatesCount())) {
            // Cleared first, since Execute and Revert start nothing while a run is under way.
            _run = 0;
            HandleAnimationComplete();
            co_return;
        }
        SetDisplayedItem();
        if (!stepByStep || _run != run) continue;
        // At rest before listeners hear of it, so that they can command the next step.
        _run = 0;
        if (isForward)
            TellExecuteEnd();
        else
            TellRevertEnd();
        if (_currentIndex == getLast()) TellEnd();
        co_return;
    }
    if (_run == run) _run = 0;
}

void ActionBaseAnimator::Continue(bool forward, int from) {
    _currentIndex = from;
    // Makes the new run wait first. With one state, a forward PingPong run begins at its last
    // state and would otherwise end without any wait.
    _isRestarting = !stepByStep;
    if (forward)
        Execute();
    else
        Revert();
    // If no run could start, for instance while inactive, the flag is still set, and a later run
    // must not inherit it.
    _isRestarting = false;
}

void ActionBaseAnimator::HandleAnimationComplete() {
    if (updateColliders) UpdateColliders();
    // Read before the switch below, because Continue sets `lastCommand` anew.
    if (lastCommand == LastCommand::Revert)
        TellRevertEnd();
    else if (lastCommand == LastCommand::Execute)
        TellExecuteEnd();

    const int count = GetAnimationStatesCount();
    switch (endBehaviour) {
        case AnimCompleteActions::PingPong:
            direction = -direction;
            Continue(direction >= 0, direction < 0 ? count : 0);
            break;
        case AnimCompleteActions::Loop:
            // Wraps round through Display, so the step shows a state without starting another run.
            if (stepByStep)
                Display(direction < 0 ? count - 1 : 0, direction < 0 ? -1 : 1);
            else
                Continue(direction >= 0, direction < 0 ? count : -1);
            break;
        default:
            direction = -direction;
            // After a forward run through 3 states it rests at 3 with direction -1, so
            // ExecuteRevert then leads back.
            _currentIndex = direction < 0 ? count : -1;
            lastCommand = LastCommand::None;
    }
    TellEnd();
}

}  // namespace Framework::Actions
