#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/AnimatorSystem.h"
#include "engine/core/Guard.h"
#include "engine/math/Numbers.h"
#include "engine/reflection/Value.h"

namespace Engine {
namespace {

/// An operation of that name that takes nothing, a number or a text. It may be private: the object calls itself.
const Method* FindOwnOperation(const Type& type, std::string_view name) {
    for (const Type* t = &type; t; t = t->base)
        for (const Method& method : t->methods) {
            if (method.name != name || !method.call || method.parameters.size() > 1) continue;
            const TypeKind kind = method.parameters.empty() ? TypeKind::None : method.parameters[0]->kind;
            if (kind == TypeKind::None || kind == TypeKind::Int32 || kind == TypeKind::String) return &method;
        }
    return nullptr;
}

bool Contains(const std::vector<int>& tracks, int index) { return std::ranges::find(tracks, index) != tracks.end(); }

}  // namespace

void Animator::OnEnable() {
    World::Get().GetSystem<AnimatorSystem>().Join(*this);
    Begin();
}

void Animator::OnDisable() {
    World::Get().GetSystem<AnimatorSystem>().Leave(*this);
    _state = -1;
    ++_entry;
}

void Animator::SetController(Ref<AnimatorController> controller) {
    if (controller == _controller) return;
    _controller = controller;
    _tracks.clear();
    _state = -1;
    ++_entry;
    if (IsActiveAndEnabled()) Begin();
}

void Animator::Begin() {
    _parameters.clear();
    if (!_controller || _controller->states.empty()) return;
    for (const AnimatorParameter& parameter : _controller->parameters)
        _parameters.push_back({GetId(parameter.name), parameter.value, parameter.isTrigger});
    if (_tracks.empty()) Bind();
    Enter(0);
}

void Animator::Bind() {
    for (const AnimatorTransition& transition : _controller->transitions)
        for (const std::string& name : {transition.from, transition.to})
            if (!name.empty() &&
                std::ranges::find(_controller->states, name, &AnimatorState::name) == _controller->states.end())
                Log::Error("There is no animation \"" + name + "\"", _controller.Get());
    _animated.clear();
    std::vector<std::pair<std::string_view, std::string_view>> names;
    for (const AnimatorState& state : _controller->states) {
        std::vector<int>& tracks = _tracks.emplace_back();
        for (const AnimationTrack& track : state.clip.tracks) {
            const std::pair<std::string_view, std::string_view> name(track.child, track.property);
            const auto known = std::ranges::find(names, name);
            tracks.push_back(static_cast<int>(known - names.begin()));
            if (known != names.end()) continue;
            names.push_back(name);
            Transform* child = track.child.empty() ? &GetTransform() : GetTransform().FindChild(track.child);
            if (!child) Log::Error("There is no child \"" + track.child + "\" to be animated", this);
            const AnimatedProperty property =
                child ? AnimatedProperty(child->GetGameObject(), track.property) : AnimatedProperty();
            // What a room was saved with may be any moment of any clip.
            const bool isRest = &state == &_controller->states.front() && track.IsStill();
            _animated.push_back({property, isRest ? track.Evaluate(0, property.Leaps()) : property.Read()});
        }
    }
}

const std::string& Animator::GetStateName() const {
    static const std::string none;
    return _controller && _state >= 0 ? _controller->states[_state].name : none;
}

void Animator::Play(const std::string& name) {
    if (!_controller || _state < 0) return;
    const auto state = std::ranges::find(_controller->states, name, &AnimatorState::name);
    if (state == _controller->states.end()) return Log::Warning("There is no animation \"" + name + "\"", this);
    Enter(static_cast<int>(state - _controller->states.begin()));
}

void Animator::SetTrigger(int32_t id) {
    if (_state < 0) return;
    // Behind those that were set earlier.
    std::erase_if(_parameters, [=](const Parameter& p) { return p.id == id; });
    _parameters.push_back({id, 1, true});
    _isSettled = false;
}

void Animator::SetFloat(int32_t id, float value) {
    if (_state < 0) return;
    const auto known = std::ranges::find(_parameters, id, &Parameter::id);
    if (known == _parameters.end())
        _parameters.push_back({id, value, false});
    else if (known->isTrigger && value != 0)
        return SetTrigger(id);
    else
        known->value = value;
    _isSettled = false;
}

float Animator::GetParameter(int32_t id) const {
    const auto known = std::ranges::find(_parameters, id, &Parameter::id);
    return known == _parameters.end() ? 0 : known->value;
}

// States ----------------------------------------------------------------------------------------------------------

void Animator::Enter(int state) {
    const AnimatorState& entered = _controller->states[state];
    const int left = std::exchange(_state, state);
    const int entry = ++_entry;
    _time = entered.offset.empty() ? 0 : GetParameter(GetId(entered.offset)) * entered.clip.length;
    _hasBegun = false;
    _isSettled = false;
    const bool wasGliding = std::exchange(_glide, left < 0 ? 0 : entered.glide) > 0;
    if (left < 0) return;
    if (_glide > 0) {
        for (Animated& animated : _animated) animated.from = animated.property.Read().number;
        return;
    }
    // What the last clip moved and the new one doesn't goes back to its place.
    for (int i = 0; i < static_cast<int>(_animated.size()) && entry == _entry; ++i)
        if ((wasGliding || Contains(_tracks[left], i)) && !Contains(_tracks[state], i))
            Show(_animated[i], _animated[i].rest, 1);
}

void Animator::Show(Animated animated, AnimatedValue value, float way) {
    if (way < 1) value.number = animated.property.Mix(animated.from, value.number, way);
    animated.property.Write(value);
}

bool Animator::IsOver() const {
    const AnimationClip& clip = _controller->states[_state].clip;
    return !clip.loops && _time >= clip.length;
}

bool Animator::FollowTransition() {
    const auto& states = _controller->states;
    const auto follow = [&](const AnimatorTransition& transition) {
        const auto target = std::ranges::find(states, transition.to, &AnimatorState::name);
        if (target == states.end()) return false;
        Enter(static_cast<int>(target - states.begin()));
        return true;
    };
    const std::string& current = states[_state].name;
    for (size_t i = 0; i < _parameters.size(); ++i) {
        if (!_parameters[i].isTrigger || _parameters[i].value == 0) continue;
        for (const AnimatorTransition& transition : _controller->transitions) {
            if (GetId(transition.when) != _parameters[i].id) continue;
            if (!transition.from.empty() && transition.from != current) continue;
            _parameters[i].value = 0;
            return follow(transition);
        }
    }
    for (const AnimatorTransition& transition : _controller->transitions) {
        if (transition.to == current || (!transition.from.empty() && transition.from != current)) continue;
        const bool isDue =
            transition.when.empty() ? IsOver() : (GetParameter(GetId(transition.when)) != 0) == transition.is;
        if (isDue) return follow(transition);
    }
    return false;
}

// Time ------------------------------------------------------------------------------------------------------------

void Animator::Advance(float seconds) {
    if (_state < 0 || !_controller) return;
    size_t followed = 0;
    while (followed < _controller->states.size() && FollowTransition()) ++followed;
    if (_hasBegun && IsOver() && _glide <= 0) {
        _isSettled = true;
        return;
    }
    const AnimatorState& state = _controller->states[_state];
    const AnimationClip& clip = state.clip;
    const float before = _time;
    const bool isGliding = _glide > 0;
    if (std::exchange(_hasBegun, true)) {
        _time += seconds * state.speed;
        _glide -= seconds;
    }
    const bool isAtEnd = _time >= clip.length;
    if (isAtEnd) _time = clip.loops && clip.length > 0 ? std::fmod(_time, clip.length) : clip.length;

    // Hooks and marks may lead elsewhere, or switch the animator off; then the rest of the clip is not reached.
    const int entry = _entry;
    const float way = isGliding ? SmoothStep(0, 1, 1 - _glide / state.glide) : 1;
    for (size_t i = 0; i < clip.tracks.size() && entry == _entry; ++i) {
        const Animated& animated = _animated[_tracks[_state][i]];
        Show(animated, clip.tracks[i].Evaluate(_time, animated.property.Leaps()), way);
    }
    for (int i = 0; isGliding && i < static_cast<int>(_animated.size()) && entry == _entry; ++i)
        if (!Contains(_tracks[_state], i)) Show(_animated[i], _animated[i].rest, way);
    if (clip.marks.empty() || !fireEvents) return;
    for (const AnimationMark& mark : clip.marks)
        if (entry == _entry && mark.time >= before && (isAtEnd || mark.time < _time)) Call(mark);
    if (isAtEnd && clip.loops)
        for (const AnimationMark& mark : clip.marks)
            if (entry == _entry && mark.time < _time) Call(mark);
}

void Animator::Call(const AnimationMark& mark) {
    bool isKnown = false;
    const std::vector<Component*> components = GetGameObject().GetComponents();
    for (Component* component : components) {
        if (!component->IsAlive()) continue;
        const Method* method = FindOwnOperation(component->GetType(), mark.operation);
        if (!method) continue;
        isKnown = true;
        const Value argument = !method->parameters.empty() && method->parameters[0]->kind == TypeKind::String
                                   ? Value(mark.text)
                                   : Value(mark.number);
        Guarded(component, mark.operation + " failed", [&] { method->call(component, &argument); });
    }
    if (!isKnown) Log::Error("No component has the operation \"" + mark.operation + "\" of an animation", this);
}

}  // namespace Engine
