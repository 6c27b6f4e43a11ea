#pragma once

#include "engine/core/Routine.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

/// Steps through a list of states, one after another: a door that opens in pictures, a traffic light, an apple that gets
/// smaller with each bite. `Execute` leads forward through them, `Revert` back.
///
/// A run waits `changeInterval` in each state, tells of each change, and ends behind the last or before the first one;
/// there `endBehaviour` decides. With `stepByStep` each command leads to the next state only. A run that was under way
/// when the room was left begins again from where it was.
class ActionBaseAnimator : public ActionBase, public ISteppedAnimator {
public:
    // The numbers of both are stored.
    enum class LastCommand { None = 0, Execute = 1, Revert = 2 };
    enum class AnimCompleteActions { Stop = 0, Loop = 1, PingPong = 2 };
    /// Tells the animator, where it stands and how many states there are.
    using Delegate = Event<ActionBaseAnimator*, int, int>;

    // Each is told in code first and then to designers.
    Delegate OnAnimationStart, OnAnimationEnd, OnAnimationPause, OnAnimationChange, OnAnimationExecute,
        OnAnimationExecuteEnd, OnAnimationRevert, OnAnimationRevertEnd;
    FrameworkEvent animationStart, animationEnd, animationPause, animationChange, animationExecute, animationExecuteEnd,
        animationRevert, animationRevertEnd;

    float changeInterval = 1;  // seconds
    AnimCompleteActions endBehaviour = AnimCompleteActions::Stop;
    /// Each run goes through all states, wherever it stands.
    bool rewindOnStart = false;
    bool stepByStep = false;
    /// Shows any state at each step, until it is paused.
    bool random = false;
    /// Fits the touch area of its own object to what is seen.
    bool updateColliders = false;
    /// Tells what happens.
    bool dispatchEvents = true;
    /// What is to be done again when the room is entered.
    LastCommand lastCommand = LastCommand::None;
    /// 1 forward, -1 back.
    int32_t direction = 1;

    // Commands. Disabled, it ignores the first six. ------------------------------------------------------------------

    void Execute() override;
    void Revert() override;
    /// By the direction: after each finished run it is the other one.
    void ExecuteRevert() override;
    /// Pauses a run, or goes on from here.
    WIRED virtual void Toggle();
    WIRED virtual void Pause();
    WIRED virtual void Resume();
    WIRED virtual void SwitchDirection() { direction = -direction; }
    WIRED virtual void SetDirection(int32_t value) { direction = value; }
    /// To the first state, and forward from there.
    WIRED virtual void ResetAnimation(bool updateVisualState);
    WIRED void UpdateColliders();
    /// Shows a state without a run; -1 keeps the present one. A direction of 0 keeps the present one too.
    WIRED void Display(int newIndex, int newDirection) override;

    /// The state that is shown; at rest after a run it is -1 or the number of states.
    DESIGNED int32_t GetCurrentIndex() const override { return _currentIndex; }
    WIRED void SetCurrentIndex(int32_t index) { _currentIndex = index; }
    virtual int GetAnimationStatesCount() const = 0;
    /// Adds a state at the end; what is no state for this animator is ignored.
    virtual void PushItem(Object* item) = 0;
    /// Takes the last one away and answers it.
    virtual Object* PopItem() = 0;

    void OnStart() override;

protected:
    /// Finds what shows the states, and shows the present one.
    virtual void Init() = 0;
    /// Shows the state where it stands, or any with `random`. False where there is nothing to show.
    virtual bool ShowState() = 0;
    /// For the warning about a state that doesn't exist.
    virtual const char* GetShortName() const = 0;
    /// The state to be shown: where it stands, or any.
    int ChooseState() const;

private:
    void Tell(const Delegate& event, const FrameworkEvent& wired);
    void TellExecuteEnd();
    void TellRevertEnd();
    void TellEnd();
    void SetDisplayedItem();

    bool IsRunning() const { return _run && (_routine.IsEmpty() || _routine.IsRunning()); }
    void StartRun();
    Routine Play(int run, bool isForward, bool waitsFirst);
    void HandleAnimationComplete();
    void Continue(bool forward, int from);

    SAVED int32_t _currentIndex = 0;
    bool _animationCycleEnded = false;  // the next step doesn't wait
    bool _isRestarting = false;         // a run follows its own end: it waits in any case
    int _run = 0, _lastRun = 0;         // the number of the present run, 0 at rest
    RoutineHandle _routine;
};

}  // namespace Framework::Actions
