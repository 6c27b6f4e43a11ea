#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/graphics/Camera.h"
#include "engine/tween/Tween.h"
#include "parts/modules/Module.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

/// Moves the room's camera for a gadget and tells when it sets off and arrives.
struct ModuleCameraMovement : Module {
    Event<> OnMoveStarted, OnMoveEnded;

    ModuleCameraMovement(RoomManager* roomManager, Camera* gameCamera, bool ignoreRoomLimits)
        : _gameCamera(gameCamera), _roomManager(roomManager), _ignoreRoomLimits(ignoreRoomLimits) {}

    // At once with a duration of 0. While it is on its way, further requests are ignored.
    void MoveCameraX(float worldPosX, float duration);
    void MoveCameraY(float worldPosY, float duration);
    void MoveCameraXY(float worldPosX, float worldPosY, float duration);
    /// Leaves the camera where it is. The movement counts as running until `Camera_TweenComplete`.
    void StopCameraTween();

    bool IsMoving() const { return _isMoving; }
    void DispatchStartedEvents();
    void DispatchEndedEvents();
    void Camera_TweenComplete();

private:
    Vector2 GetPlace() const;

    Ref<Camera> _gameCamera;
    Ref<RoomManager> _roomManager;
    Tween _tween;
    Subscription _arrival;
    bool _ignoreRoomLimits = false;
    bool _isMoving = false;
};

}  // namespace Framework::Custom
