#pragma once

#include <vector>

#include "engine/core/Transform.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/PolygonCollider2D.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A fish that roams in the water around it: a little way in some direction, a pause, and on. Out of the water it turns
/// back; from a tap it flees. It swims towards its object's upper side, so its picture hangs below it, turned by 90.
class FishMovement : public Behaviour {
public:
    // From the smallest to the largest: units a second, units, seconds.
    Vector2 speedInterval{1, 1};
    Vector2 moveDistanceInterval;
    Vector2 stopDurationInterval;
    bool moveOnStart = false;
    /// It is in the water when its whole picture is, otherwise as soon as one of its colliders is.
    bool checkBounds = false;
    /// How far it swims when it turns back into the water.
    bool useTurnBackDistance = false;
    float turnBackDistance = 0;
    // How its picture is mirrored when its angle lies between these two.
    bool flipX = false, flipY = false;
    Vector2 flipRotationIntervall;
    /// Its touch area, a polygon, takes no taps while the fish flees.
    Ref<Clickable> scareClickable;
    Vector2 scareDurationInterval;
    Vector2 scareSpeedInterval{1, 1};
    std::vector<Ref<Collider2D>> myColliders;

    /// Lives in this water from now on. Without one it stays where it is.
    void AddToCollider2D(Collider2D* collider);
    void AddToCollider2D(Collider2D* collider, float x, float y);
    WIRED void ChangeZoneCollider(Collider2D* collider) { _zoneCollider = collider; }
    WIRED void StartMove();
    WIRED void StopMove();
    /// Swims straight to a place in the world, and roams on from there.
    void MoveTo(Vector3 position, float delay);
    WIRED void SetSpeedInterval(float min, float max) { speedInterval = {min, max}; }
    WIRED void SetMoveDistanceInterval(float min, float max) { moveDistanceInterval = {min, max}; }
    WIRED void SetStopDurationInterval(float min, float max) { stopDurationInterval = {min, max}; }
    WIRED void SetTurnBackDistance(float value) { turnBackDistance = value; }
    WIRED void MoveOnStart(bool enable) { moveOnStart = enable; }

    bool HasReferences() const { return _zoneCollider && !myColliders.empty(); }
    bool IsTouchingZone() const;

    void OnStart() override;

private:
    bool IsZoneOverlapingMyCenter() const { return _zoneCollider->ContainsPoint(GetTransform().GetPosition()); }
    void TurnTo(Vector2 place);
    void Flip();
    void StepForward(float speed);
    void ScareClickable_onPointerTap(UpInputData data);

    Routine Movement();
    Routine MovementTo(Vector2 position, float delay);
    Routine Scare(Vector2 from);

    Ref<Collider2D> _zoneCollider;
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<PolygonCollider2D> _touchArea;
    bool _isMoving = false;
    Vector2 _lastPosition;  // where its middle was in the water
    float _lastTime = 0;    // when it had last fled
};

}  // namespace Framework::Custom
