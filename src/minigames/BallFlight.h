#pragma once

#include "engine/math/AnimationCurve.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// The way of a ball from one hand to another: straight, at an even speed, and lifted by a curve over the way.
class BallFlight {
public:
    BallFlight(Vector2 from, Vector2 to, float speed, const AnimationCurve& lift)
        : _from(from), _to(to), _speed(speed), _lift(lift) {}

    /// To be called once a frame. False when it has arrived.
    bool Move(Transform& ball);

private:
    Vector2 _from, _to;
    float _speed;
    AnimationCurve _lift;
    float _travelled = 0;
    float _share = 0;  // of the way
};

/// It flies in front of everybody until it falls.
void RaiseBall(Draggable& ball);
/// The ball leaves whatever game it is in: it falls from where it is, with a push to the right or, below 0, to the left.
void LetBallFall(Draggable& ball, float push);

}  // namespace Framework::Custom
