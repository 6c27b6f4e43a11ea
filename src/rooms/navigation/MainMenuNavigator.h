#pragma once

#include "rooms/navigation/RoomNavigator.h"

namespace Framework::Core::Rooms {

/// The way from the main menu into the town: to the room that another app asked for, or to where the child was last. It
/// is there only while the main menu is.
class MainMenuNavigator : public RoomNavigator {
public:
    void OnCreate() override;
    void OnStart() override;

protected:
    void Clickable_onPointerDown(DownInputData data) override;

private:
    void RoomManager_OnRoomLoaded(Room* room);
    void RoomManager_OnBeforeReset();
    void RoomManager_OnAfterReset();
    void RoomManager_OnLoadingScreenHide();
    void GoOn();
    void ChooseTarget();
    std::string TakeNameOfTarget();

    bool _hasTarget = false;  // for this visit to the menu
};

}  // namespace Framework::Core::Rooms
