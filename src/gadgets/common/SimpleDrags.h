#pragma once

#include "engine/physics/Rigidbody2D.h"
#include "framework/core/ComeToRest.h"
#include "rooms/RoomManager.h"
#include "touch/Clickable.h"

// Objects that follow a finger and never leave their gadget: magnets, levers, boats.

namespace Framework::Custom {

/// Follows the finger on one axis or two, between two corners, around an anchor or freely. At the edge of the screen
/// the room moves along.
class ObjectDrag : public Behaviour {
public:
    enum class ClmapTypes { Square = 0, Circle = 1, NoClamp = 2 };

    /// The corners of `Square`; each may be left out.
    Ref<Transform> maxPoint, minPoint;
    Ref<Clickable> click;
    /// The axes that count with `Square`.
    bool moveX = false, moveY = false;
    /// Its own object looks towards the finger.
    bool shouldFlip = false;
    Ref<AudioClip> movingSound;
    ClmapTypes ClampSetup = ClmapTypes::Square;
    // How far it may go from the anchor with `Circle`.
    float RotationClampDistance = 0;
    Ref<Transform> Anchor;

    /// Brings the object back to where it may be, after the limits have moved.
    WIRED void ResetIfOutOfBound(bool resetToZero);

    void OnStart() override;
    void OnDestroy() override;

private:
    void HandleDown(DownInputData data);
    void HandleHold(HoldInputData data);
    void HandleUp(UpInputData data);
    Vector2 Clamp(Vector2 finger) const;
    void MoveTo(Vector2 place);
    void MoveCamera();
    void ToggleSound(bool isOn);

    Ref<RoomManager> _roomManager;
    Ref<AudioController> _sound;
    float _halfWidth = 0;
};

/// Is pulled towards the finger as a body, so that it bumps into things on its way. A finger that is too far away loses
/// it.
class Vyx5SimpleDraggable : public Behaviour, public IComeToRest {
public:
    Ref<Clickable> clickable;
    Ref<Transform> draggableTransform;
    /// The second one stops together with the first.
    Ref<Rigidbody2D> draggableRigidbody, colliderRigidbody;
    float maxDistance = 3;
    float dragSpeed = 10;

    void OnStart() override;
    void ComeToRest() override { Stop(); }

private:
    void HandleHold(HoldInputData data);
    void HandleUp(UpInputData) { Stop(); }
    void Stop();
};

/// Follows the finger between two corners and stays where it is let go: a magnet on the fridge.
class Magnets : public Behaviour {
public:
    Ref<Transform> min, max;

    void OnStart() override;

private:
    void HandleHold(HoldInputData data);
};

/// Turns towards what is tapped: a sunflower, a sprinkler.
class LookClickRotation : public Behaviour {
public:
    /// Its own object unless set.
    Ref<Transform> target;
    std::vector<Ref<Clickable>> clickables;
    float rotationTime = 1;
    /// No other tap counts until it has turned.
    bool deactivateClickables = false;
    bool constantStartAngle = true;
    float startAngle = 30;
    FrameworkEvent onRotationStart, onRotationStop;

    /// Turns back to how it stood at the start.
    WIRED void ResetRotation();
    WIRED void EnableClicks() { SetClickablesEnabled(true); }
    WIRED void DisableClicks() { SetClickablesEnabled(false); }

    void OnStart() override;

private:
    void HandleTap(UpInputData data);
    void CallStopRotationEvent();
    void SetClickablesEnabled(bool enabled);

    Vector3 _initialRotation;
};

}  // namespace Framework::Custom
