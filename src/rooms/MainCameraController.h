#pragma once

#include "engine/graphics/Camera.h"
#include "engine/tween/Tween.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
namespace Managers {
class RoomManager;
}
namespace Rooms {

class Room;

/// The one mover of the game's camera. It keeps the view inside the room, between black borders where the room is
/// narrower than the screen.
class MainCameraController {
public:
    using MoveDelegate = Event<float>;

    /// While the character menu is open, curved rooms don't follow the finger.
    bool isMenuCharacterOpen = false;
    /// Lifts the view by so much, for a menu that covers a part of it. It counts from the next move on.
    Vector2 CameraMovementOffset;

    // They tell where the camera goes to, from left to right, without the offset.
    MoveDelegate OnCameraMoved, OnCameraTweenStarted, OnCameraMovedToInitialPosition;
    Event<> OnCameraTweenEnded;

    explicit MainCameraController(Managers::RoomManager& roomManager);

    /// What it shows from left to right, and half of what it shows from top to bottom.
    float GetCameraSize() const;
    float GetOrtographicSize() const;
    Vector2 GetWorldPosition() const;
    bool IsCameraTweening() const { return isCameraTweening; }

    enum class Events { Silent, Send };
    enum class Limits { Keep, Ignore };

    // At once.
    void MoveCamera(float x, Events events = Events::Silent, Limits limits = Limits::Keep);
    void MoveCamera(float x, float y, Events events = Events::Silent, Limits limits = Limits::Keep);
    /// To exactly this place.
    void FreeMoveCamera(float x, float y);
    /// Where the room begins: at a part of the way between its limits, or below 0 where the room itself says.
    void MoveCameraToInitialPosition(Room* room, float startLocationPercentage);

    // Over some time. Callers may go on with the tween's options.
    Tween TweenCamera(float x, Events events, float duration, Limits limits = Limits::Keep);
    Tween TweenCamera(float x, float y, Events events, float duration, Limits limits = Limits::Keep);
    Tween FreeTweenCamera(float x, float y, float duration);
    void StopTweenCamera();

    /// Each frame: when the screen has another shape now, the view must still end where the room ends.
    void FollowScreen();

    /// Fits the picture into the room's width.
    static void RecalculateAspectForRoom(Camera* camera, const Room* room);

    /// The part of where the camera stands now that comes from the offset.
    Vector2 GetAppliedOffset() const;
    /// What the camera's place would be without the offset.
    Vector2 GetPositionWithoutOffset() const { return GetWorldPosition() - GetAppliedOffset(); }

private:
    Camera* GetCamera() const;
    Vector2 Clamp(const Room& room, Vector2 place) const;
    void Place(Vector2 place);
    /// The camera's height follows the room's curve.
    void PlaceOnCurve(const Room& room, float x);

    mutable Ref<Camera> _gameCamera;
    Managers::RoomManager& _roomManager;
    Tween _cameraTween;
    int32_t _tweenCount = 0;  // tells the newest
    bool _hasTween = false;
    Vector2Int _screen;  // that the view was fitted to
    bool isCameraTweening = false;

    Vector2 _appliedOffset;  // at the end of the tween, if there is one
    // Where the last tween with an offset began, and goes.
    Vector2 _offsetAtStart, _tweenStart, _tweenEnd;
};

}  // namespace Rooms
}  // namespace Framework::Core
