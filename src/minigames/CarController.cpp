#include "minigames/CarController.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {
namespace {

constexpr int32_t kBlinkSteps = 4;
constexpr float kBlinkSeconds = 0.1f;

}  // namespace

void CarController::OnStart() {
    // The room may have been left while it blinked or leant to a side.
    _carSpriteRenderer = GetComponent<SpriteRenderer>();
    if (_carSpriteRenderer) _carSpriteRenderer->SetEnabled(true);
    GetTransform().SetLocalAngle(0);
    const auto listen = [this](const Ref<Clickable>& button, void (CarController::*turn)()) {
        if (!button) return;
        button->onPointerTap.Add(this, turn);
        button->onPointerHold.Add(this, turn);
    };
    listen(turnLeftClickable, &CarController::TurnLeft);
    listen(turnRightClickable, &CarController::TurnRight);
}

void CarController::TurnRight() {
    const float x = GetTransform().GetLocalPosition().x + valueCarToMoveOnX;
    if (carLimits.y > x) MoveTo(x);
    RotateRight();
}

void CarController::TurnLeft() {
    const float x = GetTransform().GetLocalPosition().x - valueCarToMoveOnX;
    if (carLimits.x < x) MoveTo(x);
    RotateLeft();
}

void CarController::MoveTo(float x) { TweenLocalX(GetTransform(), x, durationToMoveOnX); }

void CarController::ActualizeVectorToRotate(bool isCarTurningRight) {
    _valueToRotateCar = GetTransform().GetLocalEulerAngles();
    _valueToRotateCar.z += isCarTurningRight ? -valueToRotateCarOnTurn : valueToRotateCarOnTurn;
}

void CarController::Rotate(bool isCarTurningRight) {
    ActualizeVectorToRotate(isCarTurningRight);
    TweenLocalRotation(GetTransform(), _valueToRotateCar, durationToRotateOnTurn)
        .OnComplete(this, &CarController::CalibrateCar);
}

void CarController::CalibrateCar() { TweenLocalRotation(GetTransform(), {}, durationToRotateOnTurn); }

void CarController::OnTriggerEnter(Collider2D& other) {
    // Fingers, seats and rabbits come by, too.
    if (!other.GetComponent<CarBot>()) return;
    if (controllerOwner) controllerOwner->CountCrash();
    _numberOfFadings = kBlinkSteps;
    CreateFadingAnimation();
}

void CarController::CreateFadingAnimation() {
    CancelCalls(&CarController::CreateFadingAnimation);
    const bool isOver = _numberOfFadings == 0;
    if (!isOver) {
        --_numberOfFadings;
        CallLater(&CarController::CreateFadingAnimation, kBlinkSeconds);
    }
    if (_carSpriteRenderer) _carSpriteRenderer->SetEnabled(isOver || _numberOfFadings % 2 != 0);
}

}  // namespace Framework::Custom
