#include "minigames/BallFlight.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Framework::Custom {

bool BallFlight::Move(Transform& ball) {
    const bool isUnderWay = _share <= 1;
    const Vector2 way = _to - _from;
    ball.SetPosition(isUnderWay ? _from + way * std::min(_share, 1.f) + Vector2(0, _lift.Evaluate(_share)) : _to);
    _travelled += Time::Delta() * _speed;
    _share = _travelled / way.Length();
    return isUnderWay;
}

void RaiseBall(Draggable& ball) {
    if (ball.sortingGroup) ball.sortingGroup->SetSortingLayerId(SortingLayers::Draggable);
}

void LetBallFall(Draggable& ball, float push) {
    ball.CancelReceivingTransforms();
    Transform& transform = ball.GetTransform();
    transform.SetParent(nullptr);
    transform.SetLocalAngle(0);
    transform.SetLocalScale(Vector3::one);
    if (ball.draggableCollider) ball.draggableCollider->SetEnabled(true);
    if (ball.sortingGroup) ball.sortingGroup->SetSortingLayerId(SortingLayers::Interactive);
    ball.BeginFall();
    if (ball.draggableRigidbody2D) ball.draggableRigidbody2D->AddImpulse({push, 0});
}

}  // namespace Framework::Custom
