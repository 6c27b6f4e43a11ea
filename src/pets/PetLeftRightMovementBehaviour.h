#pragma once

#include "pets/PetBehaviour.h"

namespace Framework::Custom {

/// Goes to the end of what it stands on, and the next time the other way. Its body is the pet's first child, which
/// looks to the right.
class PetLeftRightMovementBehaviour final : public PetBehaviour, public IPetMovementBehaviour {
public:
    /// It turns round in the air once it has been carried this far.
    static constexpr float MOVE_TOLERANCE = 0.1f;

    PetLeftRightMovementBehaviour(PetBase& pet, float speed);

    Event<> OnMoveStarted, OnMoveStopped;

    /// At 30 frames a second, in units a frame.
    float GetMoveSpeedValue() const override { return _speed; }
    void SetMoveSpeedValue(float speed) override { _speed = speed; }
    bool IsMoving() const override { return _isMoving; }
    bool IsGoingLeft() const { return _goingLeft; }

    void Move() override;
    void Move(PlacementCollider* surface);
    void Move(const Collision2D& ground);
    void Stop() override;

    void FlipLeft() { Flip(true); }
    void FlipRight() { Flip(false); }
    /// Looks the way that it was carried.
    void CheckPositionAndFlip();

private:
    Routine Walk();
    bool HasGround();
    void Flip(bool left);
    bool IsBodyMirrored() const;

    Transform& _transform;
    bool _goingLeft = false, _lastDirectionWasLeft = false;
    bool _isMoving = false, _shouldMove = false, _hasMoved = false;
    float _speed;
    Vector2 _previousFlipPosition;
    Ref<PlacementCollider> _currentPlacement;
    std::optional<Collision2D> _currentCollision;
    RoutineHandle _walk;
};

}  // namespace Framework::Custom
