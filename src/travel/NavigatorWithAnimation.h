#pragma once

#include "engine/animation/Animator.h"
#include "menus/MenuManager.h"
#include "online/games/AppManager.h"
#include "rooms/navigation/RoomNavigator.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A stop: whoever sits in its seats goes to another room, and the child watches the journey. The room may belong to a
/// sibling app, which is opened then.
class NavigatorWithAnimation : public Rooms::RoomNavigator, public IKeepThings {
public:
    /// Seconds on the way.
    static constexpr float TravelDurationConstant = 4;

    /// The app that has the room.
    int32_t destinationGameId = 0;
    std::string roomName;
    /// Where its view begins: from 0 at its left to 1 at its right limit, or below 0 where the room itself says.
    float roomPosition = -1;
    /// The middle of the view during the journey.
    Vector2 animationCameraPosition;
    std::vector<Ref<Socket>> transferingSockets;
    /// Shows the journey in its state "Start". "Stop" puts everything back.
    Ref<Animator> travelAnimator;

    void Navigate() override;
    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

protected:
    void Clickable_onPointerDown(DownInputData data) override;
    void TransferItems() override;
    Routine IE_PrepareRoomChange() override;

private:
    void TransferAndGoToRoom();
    void RoomManager_OnRoomBeforeSave(Rooms::Room*);
    /// Whether there is a room at the other end.
    bool CanArrive() const;
    /// The view, the menus and the fingers are as before.
    void EndTrip();
    /// What somebody carries travels for itself, as it may not fit through the door.
    void AddWithHands(SocketHandlerBase& traveller);

    Ref<MenuManager> _menuManager;
    Ref<AppManager> _appManager;
    float _originalY = 0;
    bool _animationIsInProgress = false;
};

}  // namespace Framework::Custom
