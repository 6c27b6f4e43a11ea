#pragma once

#include "touch/Clickable.h"

namespace Framework::Core::Managers {
class RoomManager;
}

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

}  // namespace Framework::Custom
