#pragma once

#include <functional>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"

namespace Engine {

class Collider2D;
class GameObject;
class Scene;
class Transform;
struct Collision2D;

/// Whether a look-up also sees objects that are switched off.
enum class Include { ActiveOnly, Inactive };

/// One ability of a scene object. Override the hooks that you need; those that you don't cost nothing.
///
/// A component is born in two steps: `OnCreate`, with every stored field in place, and later `OnStart`. Others may
/// call it before either has run, so the constructor alone must leave it usable.
class Component : public Object {
public:
    const std::string& GetName() const override;
    void SetName(std::string name) override;
    GameObject& GetGameObject() const { return *_gameObject; }
    Transform& GetTransform() const;
    Scene GetScene() const;

    /// Whether its object is active in the hierarchy and the component itself is switched on.
    bool IsActiveAndEnabled() const { return _running; }

    // Look-ups from the component's object; see `GameObject`.
    template <class T>
    T* GetComponent() const;
    template <class T>
    T* GetComponentInChildren(Include include = Include::ActiveOnly) const;
    template <class T>
    T* GetComponentInParent(Include include = Include::ActiveOnly) const;

    // Delayed calls. They run in game time, go on while the component is switched off, and end with it.
    // A delay of 0 or less runs in the next phase of delayed calls, never inside this call.
    // `CallLater` and `CallRepeatedly` add to those that wait, `CallAnew` replaces them.

    template <class Class>
    void CallLater(void (Class::*operation)(), float seconds) {
        ScheduleCall(KeyOf(operation), {}, seconds, -1);
    }
    /// Carries one value to the operation.
    template <class Class, class Argument, class Given>
    void CallLater(void (Class::*operation)(Argument), Given value, float seconds) {
        ScheduleCall(
            KeyOf(operation),
            [this, operation, value = std::decay_t<Argument>(value)] {
                (static_cast<Class*>(this)->*operation)(value);
            },
            seconds, -1);
    }
    template <class Class>
    void CallRepeatedly(void (Class::*operation)(), float firstDelay, float period) {
        ScheduleCall(KeyOf(operation), {}, firstDelay, period);
    }
    // In place of those that wait.
    template <class Class>
    void CallAnew(void (Class::*operation)(), float seconds) {
        CancelCalls(operation);
        CallLater(operation, seconds);
    }
    template <class Class>
    void CallAnew(void (Class::*operation)(), float firstDelay, float period) {
        CancelCalls(operation);
        CallRepeatedly(operation, firstDelay, period);
    }
    /// Takes all waiting calls of the operation back, also from inside the call.
    template <class Class, class... Arguments>
    void CancelCalls(void (Class::*operation)(Arguments...)) {
        CancelCallsOf(KeyOf(operation));
    }
    void CancelCalls();
    template <class Class, class... Arguments>
    bool IsCallPending(void (Class::*operation)(Arguments...)) const {
        return IsCallPendingOf(KeyOf(operation));
    }
    // The same by name, as content has it. An unknown name is logged.
    void CallLater(std::string_view operation, float seconds);
    void CallRepeatedly(std::string_view operation, float firstDelay, float period);
    void CancelCalls(std::string_view operation);
    bool IsCallPending(std::string_view operation) const;

    /// Runs the routine up to its first wait and then goes on with it frame by frame, until it ends or the object is
    /// switched off or destroyed. On an inactive object it is refused: the handle then reads as finished.
    RoutineHandle StartRoutine(Routine routine);
    RoutineHandle StartRoutine(std::string_view operation);
    void StopRoutine(RoutineHandle routine);
    void StopRoutine(std::string_view operation);
    void StopAllRoutines();

    // Hooks ------------------------------------------------------------------------------------------------------

    /// Once, when the object is first active in the hierarchy, with every stored field and reference in place.
    virtual void OnCreate() {}
    /// After creation, and each time the component comes to be enabled and active.
    virtual void OnEnable() {}
    /// Once, in the first frame that finds it enabled and active, before its first update.
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    /// Once, if `OnCreate` ran. Neighbours may already be gone.
    virtual void OnDestroy() {}

    /// When the component is added while content is built: fills references from the same object.
    virtual void OnReset() {}

    /// A direct child was added, removed or destroyed.
    virtual void OnChildrenChanged() {}
    virtual void OnParentChanged() {}
    /// A renderer on the object is first seen by any camera, then by none.
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}
    /// The rectangle of a user-interface object has a new size.
    virtual void OnRectChanged() {}
    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnPause(bool /*isPaused*/) {}

    virtual void OnCollisionEnter(const Collision2D& /*collision*/) {}
    virtual void OnCollisionStay(const Collision2D& /*collision*/) {}
    virtual void OnCollisionExit(const Collision2D& /*collision*/) {}
    virtual void OnTriggerEnter(Collider2D& /*other*/) {}
    virtual void OnTriggerStay(Collider2D& /*other*/) {}
    virtual void OnTriggerExit(Collider2D& /*other*/) {}

    /// Hooks of lower numbers run first within a phase. Nearly everything leaves it at 0.
    virtual int GetHookOrder() const { return 0; }

protected:
    void Dispose() override;
    /// Answers whether the component wants to run, apart from its object being active.
    virtual bool WantsToRun() const { return true; }
    /// Compares "enabled and active" with what the component was last told, and tells it.
    void RefreshRunning();

private:
    friend class GameObject;
    friend class Lifecycle;
    friend class DelayedCalls;
    friend class RoutineRunner;

    /// The two halves of an end: it stops running, then its destroy hook runs.
    void Stop();
    void EndLife();

    using CallKey = void (Component::*)();
    template <class Class, class... Arguments>
    static CallKey KeyOf(void (Class::*operation)(Arguments...)) {
        static_assert(std::is_base_of_v<Component, Class>);
        return reinterpret_cast<CallKey>(operation);
    }
    void ScheduleCall(CallKey key, std::function<void()> call, float firstDelay, float period);
    void CancelCallsOf(CallKey key);
    bool IsCallPendingOf(CallKey key) const;

    GameObject* _gameObject = nullptr;
    bool _created = false;  // OnCreate has run
    bool _running = false;  // enabled and active, as last told
    bool _started = false;
    bool _hasCalls = false;  // delayed calls or routines may exist
    uint8_t _listed = 0;     // in which per-frame lists it stands
};

/// A component that can be switched on and off.
class Behaviour : public Component {
public:
    DESIGNED bool IsEnabled() const { return _enabled; }
    /// Setting it unchanged does nothing. On an inactive object it is only stored.
    WIRED void SetEnabled(bool enabled);

protected:
    bool WantsToRun() const override { return _enabled; }

private:
    bool _enabled = true;
};

}  // namespace Engine

#include "engine/core/GameObject.h"
