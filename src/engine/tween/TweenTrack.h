#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/math/Color.h"
#include "engine/math/Numbers.h"
#include "engine/tween/Tween.h"

namespace Engine {

/// What a tween changes. It is asked only while the target lives.
class TweenTrack {
public:
    virtual ~TweenTrack() = default;
    /// Called once, after the delay: reads the start value.
    virtual void Begin() = 0;
    /// Length of the whole way, for tweens that have a speed.
    virtual float GetDistance() const { return 0; }
    /// Sets the value at this share of the way: 0 is the start and 1 the end, and an ease may go beyond them. The loop
    /// counts from 0.
    virtual void Apply(float share, int loop) = 0;
};

/// Starts a tween on a target. The base of all the helpers; call those.
Tween StartTween(const Object& target, std::unique_ptr<TweenTrack> track, float seconds, Ease ease = Ease::QuadOut);

namespace Detail {

inline float GetWayLength(float way) { return std::abs(way); }
inline float GetWayLength(Color way) {
    return std::sqrt(way.r * way.r + way.g * way.g + way.b * way.b + way.a * way.a);
}
template <class Vector>
float GetWayLength(const Vector& way) {
    return way.Length();
}

template <class Target, class Getter, class Setter, class Value>
class ValueTrack : public TweenTrack {
public:
    ValueTrack(Target& target, Getter getter, Setter setter, Value end)
        : _target(target), _getter(std::move(getter)), _setter(std::move(setter)), _start(end), _end(end) {}
    void Begin() override { _start = std::invoke(_getter, _target); }
    float GetDistance() const override { return GetWayLength(_end - _start); }
    void Apply(float share, int) override {
        std::invoke(_setter, _target, share == 1 ? _end : Blend(_start, _end, share));
    }

private:
    Target& _target;
    Getter _getter;
    Setter _setter;
    Value _start, _end;
};

}  // namespace Detail

/// Changes any value that can be read and set, from what it is after the delay to the end value:
///
///     TweenValue(*lamp, &Lamp::GetBrightness, &Lamp::SetBrightness, 1.f, 0.5f);
template <class Target, class Getter, class Setter, class Value>
Tween TweenValue(Target& target, Getter getter, Setter setter, Value end, float seconds) {
    using Track = Detail::ValueTrack<Target, Getter, Setter, Value>;
    return StartTween(target, std::make_unique<Track>(target, std::move(getter), std::move(setter), end), seconds);
}

/// Runs a number from one end to the other and hands it to the target:
///
///     TweenNumber(*this, 0, 1, fadeTime, &Ghost::Appear);
template <class Target, class Setter>
Tween TweenNumber(Target& target, float start, float end, float seconds, Setter setter) {
    return TweenValue(
        target, [start](const Target&) { return start; }, std::move(setter), end, seconds);
}

/// Changes nothing and only takes its time.
Tween TweenTime(const Object& target, float seconds);

}  // namespace Engine
