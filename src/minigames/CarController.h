#pragma once

#include "minigames/ArcadeCarGame.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The player's car in an `ArcadeCarGame`. Two buttons steer it, as long as a finger rests on one; each bump makes it
/// blink, and counts.
class CarController : public Behaviour {
public:
    Ref<ArcadeCarGame> controllerOwner;
    Ref<Clickable> turnLeftClickable, turnRightClickable;
    // Each step leads this far to the side, and tilts the car by so many degrees.
    float valueCarToMoveOnX = 0.2f;
    float valueToRotateCarOnTurn = 5;
    // Seconds.
    float durationToMoveOnX = 1.5f;
    float durationToRotateOnTurn = 0.5f;
    /// How far it may go to the left (x) and to the right (y), from the middle of the screen.
    Vector2 carLimits;

    WIRED void TurnLeft();
    WIRED void TurnRight();
    WIRED void RotateLeft() { Rotate(false); }
    WIRED void RotateRight() { Rotate(true); }
    /// Back to upright.
    WIRED void CalibrateCar();
    WIRED void CreateFadingAnimation();

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    void ActualizeVectorToRotate(bool isCarTurningRight);
    void Rotate(bool isCarTurningRight);
    void MoveTo(float x);

    Vector3 _valueToRotateCar;
    Ref<SpriteRenderer> _carSpriteRenderer;
    int32_t _numberOfFadings = 0;
};

}  // namespace Framework::Custom
