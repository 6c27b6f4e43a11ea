#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "framework/core/ComeToRest.h"
#include "rooms/RoomManager.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// A room that goes round a corner. When the view comes to the corner, a second camera shows it turning, and the view
/// goes on along the other wall. What the child carries stays under the finger meanwhile and falls at the end. A toy
/// that it drives comes along, too.
class CameraCornerDrag : public Behaviour, public IComeToRest {
public:
    /// From a wall's middle to its end.
    static constexpr float halfBackgroundXScale = 10.24f;

    Ref<Camera> cornerCamera;
    // On both sides of the corner. The left one stands on the left wall.
    Ref<GameObject> leftTriggerPosition, rightTriggerPosition;
    /// Turns about its upright axis.
    Ref<Transform> cornerTransform;
    /// Its two walls. While they turn they show what stands in the room at that moment.
    Ref<SpriteRenderer> leftWall, rightWall;
    /// Seconds of the way to the corner, and of the one behind it.
    float duration = 1;
    float rotationDuration = 0.3f;

    bool IsInAnimation() const { return isInAnimation; }

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    /// The turn ends on the nearer side.
    void ComeToRest() override;

private:
    enum class Side { Left, Right };

    /// A thing that keeps its place on the screen.
    struct HoldingDraggable {
        Ref<Transform> place;
        Ref<Draggable> draggable;  // falls at the end; none where no finger carries it
        Vector3 pixelPosition;

        HoldingDraggable(Transform& thing, const Camera& camera);
        /// No finger gets it meanwhile.
        HoldingDraggable(Draggable& thing, const Camera& camera, bool keepItDisabled);
        void SnapToPosition(const Camera& camera) const;
        void ReleaseDraggable() const;
        static Vector3 GetWorldPositionOnPlane(const Camera& camera, Vector3 screenPosition, float z);
    };

    void Turn(Side from);
    void HandleAnimationComplete();
    void HandleCornerAnimationComplete();
    void EnableInput();
    void PhotographWalls();
    void Photograph(SpriteRenderer& wall, Side side) const;
    void ForgetPhotographs();
    /// The middle of that wall.
    float GetMiddle(Side side) const;
    /// Where the view is when it has just left the corner to that side.
    float GetPlaceBehind(Side side) const;
    float GetAngle(Side side) const { return side == Side::Left ? 0 : 60; }
    MainCameraController& GetView() const { return _roomManager->GetGameCameraController(); }

    Ref<RoomManager> _roomManager;
    Ref<InputManager> _inputManager;
    Ref<Camera> _defaultCamera;
    std::vector<HoldingDraggable> holdingDraggables;
    Side _from = Side::Left;
    bool isInAnimation = false;
};

}  // namespace Framework::Custom
