#include "engine/tween/TweenAnimation.h"

namespace Engine {
namespace {

Tween Start(Transform& target, const TweenAnimation::Movement& movement) {
    switch (movement.kind) {
        case TweenAnimation::Kind::Rotation: {
            // A swinging lamp that was saved a little left of its middle must not turn all the way round.
            const Vector3 end = movement.end;
            const bool isFullTurn = std::max({std::abs(end.x), std::abs(end.y), std::abs(end.z)}) > 180;
            return TweenLocalRotation(target, end, movement.seconds,
                                      isFullTurn ? TurnMode::FullWay : TurnMode::ShortestWay);
        }
        case TweenAnimation::Kind::Scale:
            return TweenScale(target, movement.end, movement.seconds);
        default:
            return TweenLocalPosition(target, movement.end, movement.seconds);
    }
}

}  // namespace

void TweenAnimation::OnStart() {
    if (autoplay) Play();
}

void TweenAnimation::ReturnToOrigin() {
    Transform& place = GetTransform();
    if (!_origin.isKnown) {
        _origin = {true, place.GetLocalPosition(), place.GetLocalScale(), place.GetLocalRotation()};
        return;
    }
    for (const Movement& movement : movements) {
        if (movement.loops != -1) continue;
        if (movement.kind == Kind::Position) place.SetLocalPosition(_origin.position);
        if (movement.kind == Kind::Scale) place.SetLocalScale(_origin.scale);
        if (movement.kind == Kind::Rotation) place.SetLocalRotation(_origin.rotation);
    }
}

void TweenAnimation::Play() {
    for (const Tween& tween : _tweens) tween.Kill();
    _tweens.clear();
    ReturnToOrigin();
    for (const Movement& movement : movements)
        _tweens.push_back(Start(GetTransform(), movement)
                              .SetDelay(movement.delay)
                              .SetEase(movement.ease)
                              .SetEase(movement.curve)
                              .SetLoops(movement.loops, movement.loopMode)
                              .SetOwner(this));
}

void TweenAnimation::Finish() const {
    for (size_t i = 0; i < std::min(_tweens.size(), movements.size()); ++i)
        if (movements[i].loops != -1) _tweens[i].Kill(KillMode::Complete);
}

}  // namespace Engine
