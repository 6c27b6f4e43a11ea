#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "engine/tween/Tween.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/modules/ActionBasicProperty.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Framework::ActionModules {

/// Does something to a target over time: moves it, tints it, shakes it. A component keeps one as a field, set up by
/// designers and saved with the component, and tells it whom to work on and how long to take:
///
///     ActionModuleTransformRotation lid;
///     ...
///     lid.Execute(&GetTransform(), 0.4f);
///
/// Each kind starts its movement in `Execute` and `Revert`, calls the base's for the events, and ends with `ExecuteEnd`
/// or `RevertEnd`.
class RECORD ActionModule {
public:
    Event<> OnExecuteStart, OnExecuteEnd, OnRevertStart, OnRevertEnd, OnHalted;
    /// Tells at each start and end whom the module works on.
    FrameworkEventTransform SendActionTarget;
    FrameworkEvent ExecuteStarted, ExecuteEnded, RevertStarted, RevertEnded, Halted;

    /// Stays silent: another module speaks for it.
    bool subModule = false;
    /// When the movement began, in game time: negative on the way back, 0 at rest.
    float tweenStartTime = 0;
    /// Whether it goes on when the room is entered again.
    bool initedSaveLoad = false;
    /// Positive: it was on its way when the room was saved.
    float tweenSavedTime = -1;
    /// The times of the movement; none at rest.
    std::optional<ActionBasicProperty> lastProperty;
    Ref<Transform> lastTarget;
    /// One movement, from its start to its end, without a word.
    bool noEventsNextRound = false;
    /// Whose name stands behind the module's warnings.
    Ref<GameObject> debugGO;

    ActionModule() = default;
    ActionModule(const ActionModule&) = default;
    ActionModule& operator=(const ActionModule&) = default;
    virtual ~ActionModule() = default;

    virtual void Execute(Transform* target, float duration, float inDelay = 0);
    virtual void Execute(Transform* target, const ActionBasicProperty& property);
    virtual void ExecuteEnd();
    virtual void Revert(Transform* target, float duration, float outDelay = 0);
    /// Without a target it works on that of the last `Execute`.
    virtual void Revert(Transform* target, const ActionBasicProperty& property);
    virtual void RevertEnd();
    /// Stops it where it is, or at its end.
    virtual void Halt(bool finish = false);
    virtual void DispatchHaltEvent();
    /// Ends a way back that has begun, with all that it tells: nothing takes it up again after a save.
    virtual void FinishRevert();

    /// From 0 to 1, waits included; -1 at rest.
    float GetTweenProgress() const;

    /// Lets a movement forward go on when the room is entered again. The owner calls it when it is created...
    virtual void InitSaveLoad();
    /// ...and this when it is destroyed.
    virtual void UninitSaveLoad();
    virtual void AfterLoad(Rooms::Room* room);
    virtual void BeforeSave(Rooms::Room* room);

    virtual void SetDebugObject(GameObject& object) { debugGO = &object; }
    /// Sets whether the next `Execute` goes on with a movement that the room's save has cut short.
    virtual void SetResuming(bool isResuming) { _isResuming = isResuming; }

protected:
    bool IsResuming() const { return _isResuming; }
    /// The full name of its class, for warnings.
    virtual const std::string& GetTypeName() const { return TypeOf<ActionModule>().fullName; }
    void Warn(const std::string& text) const;

    /// Calls an operation when the tween is complete, unless the module is gone by then. One such call waits at a time.
    template <class Module>
    void WhenComplete(Tween tween, void (Module::*operation)()) {
        _awaited = tween;
        _end = tween.Completed().Add([this, operation] { (static_cast<Module*>(this)->*operation)(); });
    }

private:
    void TellStart(const Event<>& event, const FrameworkEvent& wired);
    void TellEnd(const Event<>& event, const FrameworkEvent& wired);
    void Begin(const ActionBasicProperty& property, float direction);

    bool _isResuming = false;
    Tween _awaited;
    Subscription _end, _beforeSave, _afterLoad;
};

}  // namespace Framework::ActionModules
