#include "minigames/ColliderSetBallVelocityZero.h"

#include "minigames/BallDetector.h"

namespace Framework::Custom {

void ColliderSetBallVelocityZero::OnCollisionEnter(const Collision2D& collision) {
    if (!collision.gameObject || !BallDetector::IsBall(*collision.gameObject)) return;
    const auto* ball = collision.gameObject->GetComponent<Draggable>();
    if (ball && ball->draggableRigidbody2D) ball->draggableRigidbody2D->SetVelocity({});
}

}  // namespace Framework::Custom
