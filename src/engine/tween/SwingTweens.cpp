#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "engine/tween/TransformTweens.h"
#include "engine/tween/TweenRunner.h"

namespace Engine {
namespace {

/// Quicker swings than these would only flicker at 30 frames a second.
constexpr float kSwingsPerSecond = 5;
constexpr float kTurnsPerSecond = 2 * kSwingsPerSecond;

int LimitPerSecond(int count, float limit, float seconds) {
    return std::clamp(count, 1, std::max(1, RoundToInt(seconds * limit)));
}

/// A value of a transform that can swing.
struct SwingingValue {
    int32_t number;
    Vector3 (Transform::*get)() const;
    void (*set)(Transform&, Vector3);
};
constexpr SwingingValue kPosition{0, &Transform::GetLocalPosition,
                                  [](Transform& t, Vector3 to) { t.SetLocalPosition(to); }};
constexpr SwingingValue kAngles{1, &Transform::GetLocalEulerAngles,
                                [](Transform& t, Vector3 to) { t.SetLocalEulerAngles(to); }};
constexpr SwingingValue kScale{2, &Transform::GetLocalScale, [](Transform& t, Vector3 to) { t.SetLocalScale(to); }};

RestValues& GetRestValues() { return World::Get().GetSystem<TweenRunner>().restValues; }

class SwingTrack : public TweenTrack {
public:
    SwingTrack(Transform& target, const SwingingValue& value, Vector3 strength)
        : _strength(strength), _target(target), _value(value), _key{target.GetInstanceId(), value.number} {}

    void Begin() override { _home = GetRestValues().GetHome(_key, (_target.*_value.get)()); }
    float GetDistance() const override { return _strength.Length(); }
    void Apply(float share, int loop) override {
        if (share > 1) share -= static_cast<float>(loop);  // adding up means swinging anew
        if (share <= 0 || share >= 1) {
            _value.set(_target, _home);
            GetRestValues().Forget(_key);
        } else {
            _value.set(_target, _home + GetOffset(share, loop));
            GetRestValues().Remember(_key, _home, (_target.*_value.get)());
        }
    }

protected:
    virtual Vector3 GetOffset(float share, int loop) const = 0;

    const Vector3 _strength;

private:
    Transform& _target;
    const SwingingValue& _value;
    const RestValues::Key _key;
    Vector3 _home;
};

class PunchTrack : public SwingTrack {
public:
    PunchTrack(Transform& target, const SwingingValue& value, Vector3 strength, int swings, float elasticity)
        : SwingTrack(target, value, strength), _swings(static_cast<float>(swings)), _elasticity(Clamp01(elasticity)) {
        // The two waves below come to their highest point together, where the whole strength is reached; from there
        // on they fade.
        const float oneSided = (1 - _elasticity) / 2;
        _reach = 1 / (oneSided + std::hypot(_elasticity, oneSided));
        _peak = (kPi / 2 + std::atan2(oneSided, _elasticity)) / (2 * kPi * _swings);
    }

protected:
    Vector3 GetOffset(float share, int) const override {
        const float phase = 2 * kPi * _swings * share;
        // One wave goes to both sides, the other only pushes.
        const float wave = _elasticity * std::sin(phase) + (1 - _elasticity) * (1 - std::cos(phase)) / 2;
        const float fade = share < _peak ? 1 : (1 + std::cos(kPi * (share - _peak) / (1 - _peak))) / 2;
        return _strength * (wave * _reach * fade);
    }

private:
    float _swings, _elasticity, _reach, _peak;
};

class ShakeTrack : public SwingTrack {
public:
    ShakeTrack(Transform& target, const SwingingValue& value, Vector3 strength, int turns, float randomness,
               ShakeFade fade)
        : SwingTrack(target, value, strength),
          _turns(std::max(turns, 2)),
          _randomness(std::clamp(randomness, 0.0f, 180.0f)),
          _fade(fade),
          _seed(static_cast<uint64_t>(target.GetInstanceId()) << 32 | static_cast<uint32_t>(Time::Frame())) {}

protected:
    /// Glides from one turning point to the next and stands still for a moment at each.
    Vector3 GetOffset(float share, int loop) const override {
        const float place = share * static_cast<float>(_turns + 1);
        const int last = static_cast<int>(place);
        const float glide = SmoothStep(0, 1, place - static_cast<float>(last));
        return Blend(GetTurningPoint(last, loop), GetTurningPoint(last + 1, loop), glide);
    }

private:
    /// On alternating sides; each axis strays on its own. The first and the last are the home itself.
    Vector3 GetTurningPoint(int index, int loop) const {
        if (index <= 0 || index > _turns) return {};
        Random random(_seed + static_cast<uint64_t>(loop) * 1000003 + static_cast<uint64_t>(index));
        const auto stray = [&] { return std::cos(random.Between(0, _randomness) * kRadiansPerDegree); };
        const float x = stray(), y = stray(), z = stray();
        const float side = index % 2 == 1 ? 1 : -1;
        const float fade =
            _fade == ShakeFade::FadeOut ? 1 - static_cast<float>(index - 1) / static_cast<float>(_turns) : 1;
        return _strength * Vector3(x, y, z) * (side * fade);
    }

    int _turns;
    float _randomness;
    ShakeFade _fade;
    uint64_t _seed;  // its own, so that a shake changes nobody else's luck
};

Tween Punch(Transform& target, const SwingingValue& value, Vector3 strength, float seconds, int vibrations,
            float elasticity) {
    const int swings = LimitPerSecond(vibrations, kSwingsPerSecond, seconds);
    return StartTween(target, std::make_unique<PunchTrack>(target, value, strength, swings, elasticity), seconds,
                      Ease::Linear);
}

Tween Shake(Transform& target, const SwingingValue& value, Vector3 strength, float seconds, int vibrations,
            float randomness, ShakeFade fade) {
    const int turns = LimitPerSecond(vibrations, kTurnsPerSecond, seconds);
    return StartTween(target, std::make_unique<ShakeTrack>(target, value, strength, turns, randomness, fade), seconds,
                      Ease::Linear);
}

}  // namespace

Tween PunchPosition(Transform& target, Vector3 strength, float seconds, int vibrations, float elasticity) {
    return Punch(target, kPosition, strength, seconds, vibrations, elasticity);
}
Tween PunchRotation(Transform& target, Vector3 strength, float seconds, int vibrations, float elasticity) {
    return Punch(target, kAngles, strength, seconds, vibrations, elasticity);
}
Tween PunchScale(Transform& target, Vector3 strength, float seconds, int vibrations, float elasticity) {
    return Punch(target, kScale, strength, seconds, vibrations, elasticity);
}
Tween ShakePosition(Transform& target, Vector3 strength, float seconds, int vibrations, float randomness,
                    ShakeFade fade) {
    return Shake(target, kPosition, strength, seconds, vibrations, randomness, fade);
}
Tween ShakeRotation(Transform& target, Vector3 strength, float seconds, int vibrations, float randomness,
                    ShakeFade fade) {
    return Shake(target, kAngles, strength, seconds, vibrations, randomness, fade);
}
Tween ShakeScale(Transform& target, Vector3 strength, float seconds, int vibrations, float randomness, ShakeFade fade) {
    return Shake(target, kScale, strength, seconds, vibrations, randomness, fade);
}

void PutSwingsHome() {
    GetRestValues().TakeAll([](RestValues::Key key, Vector3 home, Vector3 leftAt) {
        auto* target = static_cast<Transform*>(Object::Find(key.objectId));
        const SwingingValue& value = key.value == kPosition.number ? kPosition
                                     : key.value == kAngles.number ? kAngles
                                                                   : kScale;
        if (target && (target->*value.get)() == leftAt) value.set(*target, home);
    });
}

}  // namespace Engine
