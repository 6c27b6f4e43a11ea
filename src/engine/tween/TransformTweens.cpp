#include "engine/tween/TransformTweens.h"

#include "engine/tween/TweenTrack.h"

namespace Engine {
namespace {

Tween TweenScaleAxis(Transform& target, float Vector3::*axis, float end, float seconds) {
    return TweenValue(
        target, [axis](const Transform& t) { return t.GetLocalScale().*axis; },
        [axis](Transform& t, float value) {
            Vector3 scale = t.GetLocalScale();
            scale.*axis = value;
            t.SetLocalScale(scale);
        },
        end, seconds);
}

class TurnTrack : public TweenTrack {
public:
    using Getter = Quaternion (Transform::*)() const;
    using Setter = void (Transform::*)(Quaternion);

    TurnTrack(Transform& target, Getter getter, Setter setter, Vector3 degrees, TurnMode mode)
        : _target(target), _getter(getter), _setter(setter), _end(degrees), _mode(mode) {}

    void Begin() override {
        _start = (_target.*_getter)();
        _startAngles = _start.Euler();
        const Vector3 from = _startAngles;
        switch (_mode) {
            case TurnMode::AddAboutWorld:
            case TurnMode::AddAboutObject:
                _way = _end;
                break;
            case TurnMode::FullWay:
                _way = _end - from;
                break;
            default:
                _way = {DeltaAngle(from.x, _end.x), DeltaAngle(from.y, _end.y), DeltaAngle(from.z, _end.z)};
        }
    }
    float GetDistance() const override { return _way.Length(); }
    void Apply(float share, int) override { (_target.*_setter)(RotationAt(share)); }

private:
    Quaternion RotationAt(float share) const {
        if (_mode == TurnMode::AddAboutWorld) return Quaternion::FromEuler(_way * share) * _start;
        if (_mode == TurnMode::AddAboutObject) return _start * Quaternion::FromEuler(_way * share);
        return Quaternion::FromEuler(share == 1 ? _end : _startAngles + _way * share);
    }

    Transform& _target;
    Getter _getter;
    Setter _setter;
    Vector3 _end, _startAngles, _way;
    Quaternion _start;
    TurnMode _mode;
};

class JumpTrack : public TweenTrack {
public:
    JumpTrack(Transform& target, Vector3 end, float height, int jumps)
        : _target(target), _end(end), _height(height), _jumps(static_cast<float>(std::max(jumps, 1))) {}
    void Begin() override { _start = _target.GetLocalPosition(); }
    float GetDistance() const override { return Distance(_start, _end); }
    void Apply(float share, int) override {
        const float jump = Repeat(share * _jumps, 1);
        Vector3 place = share == 1 ? _end : Blend(_start, _end, share);
        place.y += 4 * _height * jump * (1 - jump);
        _target.SetLocalPosition(place);
    }

private:
    Transform& _target;
    Vector3 _start, _end;
    float _height, _jumps;
};

}  // namespace

Tween TweenPosition(Transform& target, Vector3 end, float seconds) {
    return TweenValue(target, &Transform::GetPosition, &Transform::SetPosition, end, seconds);
}
Tween TweenX(Transform& target, float end, float seconds) {
    return TweenValue(
        target, [](const Transform& t) { return t.GetPosition().x; }, &Transform::SetX, end, seconds);
}
Tween TweenY(Transform& target, float end, float seconds) {
    return TweenValue(
        target, [](const Transform& t) { return t.GetPosition().y; }, &Transform::SetY, end, seconds);
}
Tween TweenLocalPosition(Transform& target, Vector3 end, float seconds) {
    return TweenValue(target, &Transform::GetLocalPosition, &Transform::SetLocalPosition, end, seconds);
}
Tween TweenLocalX(Transform& target, float end, float seconds) {
    return TweenValue(
        target, [](const Transform& t) { return t.GetLocalPosition().x; }, &Transform::SetLocalX, end, seconds);
}
Tween TweenLocalY(Transform& target, float end, float seconds) {
    return TweenValue(
        target, [](const Transform& t) { return t.GetLocalPosition().y; }, &Transform::SetLocalY, end, seconds);
}
Tween TweenLocalZ(Transform& target, float end, float seconds) {
    return TweenValue(
        target, [](const Transform& t) { return t.GetLocalPosition().z; }, &Transform::SetLocalZ, end, seconds);
}

Tween TweenScale(Transform& target, Vector3 end, float seconds) {
    return TweenValue(target, &Transform::GetLocalScale, &Transform::SetLocalScale, end, seconds);
}
Tween TweenScale(Transform& target, float end, float seconds) {
    return TweenScale(target, Vector3::one * end, seconds);
}
Tween TweenScaleX(Transform& target, float end, float seconds) {
    return TweenScaleAxis(target, &Vector3::x, end, seconds);
}
Tween TweenScaleY(Transform& target, float end, float seconds) {
    return TweenScaleAxis(target, &Vector3::y, end, seconds);
}

Tween TweenRotation(Transform& target, Vector3 degrees, float seconds, TurnMode mode) {
    return StartTween(
        target, std::make_unique<TurnTrack>(target, &Transform::GetRotation, &Transform::SetRotation, degrees, mode),
        seconds);
}
Tween TweenLocalRotation(Transform& target, Vector3 degrees, float seconds, TurnMode mode) {
    return StartTween(
        target,
        std::make_unique<TurnTrack>(target, &Transform::GetLocalRotation, &Transform::SetLocalRotation, degrees, mode),
        seconds);
}

Tween TweenLocalJump(Transform& target, Vector3 end, float height, int jumps, float seconds) {
    return StartTween(target, std::make_unique<JumpTrack>(target, end, height, jumps), seconds, Ease::Linear);
}

}  // namespace Engine
