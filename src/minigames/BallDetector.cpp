#include "minigames/BallDetector.h"

#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/holders/DataHolderString.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {
namespace {

constexpr const char* kBallMark = "basketball";
constexpr float kSecondsUntilStuck = 2;
/// Out of the net and below it.
constexpr float kWayOut = 2;

void SetFootHeight(const Draggable& ball, float height) {
    if (Collider2D* foot = ball.supportCollider.Get()) foot->SetOffset({foot->GetOffset().x, height});
}

}  // namespace

bool BallDetector::IsBall(const GameObject& object) {
    const auto* mark = object.GetComponent<DataHolderString>();
    if (!mark) return false;
    const auto place = static_cast<size_t>(mark->currentIndex);
    return place < mark->values.size() && mark->values[place] == kBallMark;
}

void BallDetector::OnStart() { GetGameObject().SetLayer(Layers::Floor); }

void BallDetector::OnTriggerEnter(Collider2D& other) {
    if (_ballDraggable || other.GetComponentInParent<Socket>() || !IsBall(other.GetGameObject())) return;
    auto* ball = other.GetComponent<Draggable>();
    // One that lies on a stool is only carried by.
    if (ball && ball->draggableRigidbody2D && ball->draggableRigidbody2D->GetBodyType() == BodyType::Dynamic)
        Catch(*ball);
}

void BallDetector::Catch(Draggable& ball) {
    _ballDraggable = &ball;
    if (ball.sortingGroup) ball.sortingGroup->SetSortingOrder(ballSortingOrder);
    ball.GetTransform().SetParent(nullptr);
    ball.SetEnabled(false);
    CallAnew(&BallDetector::ReactivateDraggableIfStuck, kSecondsUntilStuck);
    if (auto* look = ball.GetComponent<ActionGameObjectActivator>()) look->Revert();
    // Others fall past it, while it stays between the sides of the net.
    GetGameObject().SetLayer(Layers::ObjectWithSelf);
    ball.GetGameObject().SetLayer(Layers::ObjectWithSelf);
    if (const Collider2D* foot = ball.supportCollider.Get()) _supportColliderOffsetOnY = foot->GetOffset().y;
    SetFootHeight(ball, 0);
}

void BallDetector::OnTriggerExit(Collider2D& other) {
    if (_ballDraggable && &other.GetGameObject() == &_ballDraggable->GetGameObject()) Release();
}

void BallDetector::Release() {
    Draggable& ball = *_ballDraggable;
    _ballDraggable = nullptr;
    if (auto* look = ball.GetComponent<ActionGameObjectActivator>()) look->Execute();
    ball.SetEnabled(true);
    GetGameObject().SetLayer(Layers::Floor);
    ball.GetGameObject().SetLayer(Layers::ObjectInteractive);
    SetFootHeight(ball, _supportColliderOffsetOnY);
}

void BallDetector::ReactivateDraggableIfStuck() {
    if (!_ballDraggable || _ballDraggable->IsEnabled()) return;
    Random& random = World::Get().random;
    const Vector2 push(static_cast<float>(random.Integer(-50, 50)), static_cast<float>(random.Integer(-50, 50)));
    if (Rigidbody2D* body = _ballDraggable->draggableRigidbody2D.Get()) body->AddForce(push);
    _ballDraggable->SetEnabled(true);
}

void BallDetector::ComeToRest() {
    if (!_ballDraggable) return;
    Transform& ball = _ballDraggable->GetTransform();
    ball.SetPosition(ball.GetPosition() - Vector3(0, kWayOut));
    Release();
}

}  // namespace Framework::Custom
