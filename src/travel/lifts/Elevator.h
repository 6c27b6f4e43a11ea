#pragma once

#include "engine/tween/Tween.h"
#include "framework/sound/AudioController.h"
#include "rooms/navigation/IntergameRoomTransferHandler.h"
#include "rooms/sharing/ElevatorShareable.h"
#include "touch/Clickable.h"
#include "touch/IKeepThings.h"

namespace Framework::Core {
class SocketAutoDiscarder;
}

namespace Framework::Custom {

/// A lift whose floors are rooms. Each of them has one of its own, and all share what is in the cabin: a tap on a floor's
/// button closes the doors, the cabin leaves with whoever stands in it, and the child sees it arrive in the other room.
///
/// Below `intergameRoomTransferHandler` lies one object with everything that travels: the places in the cabin, the
/// `SocketAutoDiscarder` that empties them when the child leaves by another way, and an `ElevatorShareable`.
class Elevator final : public Behaviour, public IKeepThings {
public:
    struct RECORD FloorButton {
        std::string roomName;
        /// Where the view starts there, from 0 at that room's left to 1 at its right limit.
        float startingPercentage = 0;
        Ref<Clickable> clickable;
        /// The button leads somewhere; it is that of this very floor, and hidden.
        FrameworkEvent ButtonEnabled, ButtonDisabled;
    };

    /// From the lowest floor up.
    std::vector<FloorButton> floorButtons;
    Ref<Rooms::IntergameRoomTransferHandler> intergameRoomTransferHandler;
    /// Covers the lift while it moves.
    Ref<GameObject> blockerClickable;
    /// Stands at height 0 on its floor, and out of sight at these two.
    Ref<Transform> cabinTransform;
    float cabinBottomYPos = -5, cabinTopYPos = 5;
    float cabinMovingSpeed = 2;  // units a second, as that of the doors
    /// Where each leaf is, from left to right.
    Ref<Transform> leftDoorTransform;
    Vector2 leftDoorMinMaxXPos{-1.6f, -0.625f};
    Ref<Transform> rightDoorTransform;
    Vector2 rightDoorMinMaxXPos{0.625f, 1.6f};
    float doorsMovingSpeed = 2;

    Ref<AudioClip> cabinMovingSound, doorsOpeningSound, arrivedSound;
    FrameworkEvent StartedGoingUp, StartedGoingDown, Stopped;

    WIRED void SetDoorsToOpenedState() { SetDoors(leftDoorMinMaxXPos.x, rightDoorMinMaxXPos.y); }
    WIRED void SetDoorsToClosedState() { SetDoors(leftDoorMinMaxXPos.y, rightDoorMinMaxXPos.x); }

    /// Nobody reaches into a cabin that moves.
    bool IsKeeping(const Draggable& thing) const override;

    void OnCreate() override;
    void OnStart() override;

private:
    /// At rest the doors are open. A ride begins with a tap and ends with the room, or where it began.
    enum class Ride { None, Leaving, Gone, Coming };

    void SetUpButtons(const Rooms::Room& room);
    void OnButtonTapped(UpInputData data);
    void HandleDoorsClosedRoom(int floorButtonIndex);
    void HandleCabinGoingMovementComplete(int floorButtonIndex);
    /// The child has stayed in this room.
    void ComeBack();
    void RoomManager_OnRoomBeforeSave(Rooms::Room* room);

    void IntergameRoomTransferHandler_OnShareableFound(GameObject* content);
    void ComeFrom(float height);
    void HandleCabinComingMovementComplete();
    void HandleDoorsOpened();

    Tween OpenDoors() { return MoveDoors(leftDoorMinMaxXPos.x, rightDoorMinMaxXPos.y); }
    Tween CloseDoors() { return MoveDoors(leftDoorMinMaxXPos.y, rightDoorMinMaxXPos.x); }
    Tween MoveDoors(float left, float right);
    void SetDoors(float left, float right);
    void StartCabin(float height, const FrameworkEvent& started);
    void SetMoving(Ride ride);
    SocketAutoDiscarder* FindDiscarder() const;

    Ref<RoomManager> _roomManager;
    int32_t _currentFloorIndex = 0;
    Ref<AudioController> _cabinMovingAudioController, _doorsOpeningAudioController, _arrivedAudioController;
    Ride _ride = Ride::None;
    float _awayHeight = 0;
    bool _hasButtons = false;
    Tween _movement;
};

}  // namespace Framework::Custom
