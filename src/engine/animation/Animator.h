#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimatedProperty.h"
#include "engine/animation/AnimatorController.h"
#include "engine/core/Component.h"

namespace Engine {

/// The clock that an animation follows. The numbers are stored.
enum class AnimatorUpdateMode { Normal = 0, Physics = 1, UnscaledTime = 2 };

/// Moves its object and the children as a controller's clips say. Parameters lead from state to state; switching the
/// object off and on begins anew with the first state.
class Animator : public Behaviour {
public:
    /// Enters the state at once, from the start of its clip. An unknown one is logged.
    WIRED void Play(const std::string& state);
    /// The state that is playing; empty on an inactive object.
    const std::string& GetStateName() const;

    // Parameters, by name or by an identifier that was computed from it. On an inactive object they have no effect.
    /// Stays set until it has led to another state.
    WIRED void SetTrigger(const std::string& name) { SetTrigger(GetId(name)); }
    WIRED void SetBool(const std::string& name, bool on) { SetBool(GetId(name), on); }
    WIRED void SetFloat(const std::string& name, float value) { SetFloat(GetId(name), value); }
    void SetTrigger(int32_t id);
    void SetBool(int32_t id, bool on) { SetFloat(id, on); }
    void SetFloat(int32_t id, float value);
    static int32_t GetId(std::string_view name) { return GetInt32Hash(name); }

    DESIGNED Ref<AnimatorController> GetController() const { return _controller; }
    /// Begins with its first state.
    void SetController(Ref<AnimatorController> controller);
    DESIGNED float speed = 1;
    DESIGNED AnimatorUpdateMode updateMode = AnimatorUpdateMode::Normal;
    /// Whether the marks of clips call their operations.
    DESIGNED bool fireEvents = true;

    // Kept for content and saves; without effect.
    DESIGNED Vector3 rootPosition;
    DESIGNED Quaternion rootRotation;
    DESIGNED bool applyRootMotion = false;
    DESIGNED bool layersAffectMassCenter = false;
    DESIGNED bool logWarnings = true;
    DESIGNED float feetPivotActive = 1;
    DESIGNED float recorderStartTime = 0;
    DESIGNED float recorderStopTime = 0;
    DESIGNED int cullingMode = 0;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class AnimatorSystem;

    struct Parameter {
        int32_t id;
        float value;
        bool isTrigger;
    };
    /// A property that clips of the controller change.
    struct Animated {
        AnimatedProperty property;
        /// Where the first state holds it still, else as it was before clips changed it.
        AnimatedValue rest;
        float from = 0;  // where the present state found it
    };

    void Advance(float seconds);
    void Begin();
    void Bind();
    void Enter(int state);
    /// Shows something on its way from where the state found it; all of the way is 1.
    static void Show(Animated animated, AnimatedValue value, float way);
    bool FollowTransition();
    bool IsOver() const;
    void Call(const AnimationMark& mark);
    float GetParameter(int32_t id) const;

    Ref<AnimatorController> _controller;
    int _state = -1;
    float _time = 0;                     // in the clip
    float _glide = 0;                    // seconds until the last state has no part in it any more
    int _entry = 0;                      // counts the states that were entered or left
    bool _hasBegun = false;              // the state's first frame has been shown
    bool _isSettled = false;             // nothing will happen until a parameter changes
    std::vector<Parameter> _parameters;  // triggers in the order in which they were set

    std::vector<Animated> _animated;
    std::vector<std::vector<int>> _tracks;  // for each state, what its tracks change: indices into _animated
};

}  // namespace Engine
