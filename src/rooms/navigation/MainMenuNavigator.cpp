#include "rooms/navigation/MainMenuNavigator.h"

#include "framework/core/Debug.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "framework/managers/SaveManagerBase.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Rooms {

void MainMenuNavigator::OnCreate() {
    RoomNavigator::OnCreate();
    if (!RoomManager) return;
    RoomManager->OnRoomLoaded.Add(this, &MainMenuNavigator::RoomManager_OnRoomLoaded);
    RoomManager->OnBeforeReset.Add(this, &MainMenuNavigator::RoomManager_OnBeforeReset);
    RoomManager->OnAfterReset.Add(this, &MainMenuNavigator::RoomManager_OnAfterReset);
    RoomManager->OnLoadingScreenHide.Add(this, &MainMenuNavigator::RoomManager_OnLoadingScreenHide);
    if (Room* room = RoomManager->GetCurrentRoom()) RoomManager_OnRoomLoaded(room);
}

void MainMenuNavigator::RoomManager_OnRoomLoaded(Room* room) {
    const bool isMainMenu = room && room->RoomType == Room::RoomTypes::MainMenu;
    if (isMainMenu) currentRoom = room;
    // Each visit to the menu may lead back to another room.
    if (isMainMenu && !_hasTarget && saveManager) ChooseTarget();
    if (!isMainMenu) _hasTarget = false;
    GetGameObject().SetActive(isMainMenu);
}
void MainMenuNavigator::RoomManager_OnBeforeReset() { GetGameObject().SetActive(false); }
void MainMenuNavigator::RoomManager_OnAfterReset() {
    if (saveManager) saveManager->SetGoToRoomInfo("", 0);
    goToRoom = RoomManager->FindRoom(Room::RoomTypes::Entrance);
    GetGameObject().SetActive(true);
}

/// A reset that could not begin leaves the child in the menu.
void MainMenuNavigator::RoomManager_OnLoadingScreenHide() {
    if (RoomManager->IsInMainMenu()) GetGameObject().SetActive(true);
}

void MainMenuNavigator::OnStart() {
    RoomNavigator::OnStart();
    if (RoomManager && saveManager) ChooseTarget();
    CoreAppPopupLock::PopUpDisappeared.Add(this, &MainMenuNavigator::GoOn);
}

/// Elsewhere the child stays where it is.
void MainMenuNavigator::GoOn() {
    if (RoomManager && RoomManager->IsInMainMenu()) LoadRoom();
}

/// Empty where the door's own target counts.
std::string MainMenuNavigator::TakeNameOfTarget() {
    const std::string wanted = saveManager->GetGoToRoomNameJSON();
    if (!wanted.empty()) {
        const bool exists = RoomManager->RoomExists(wanted);
        if (exists) startLocation = saveManager->GetGoToRoomStartLocationJSON();
        saveManager->SetGoToRoomInfo("", 0);
        return exists ? wanted : "";
    }
    const std::string last = saveManager->GetLastLoadedRoom();
    if (last.empty()) {
        const Room* entrance = RoomManager->FindRoom(Room::RoomTypes::Entrance);
        return entrance ? entrance->GetName() : "";
    }
    startLocation = RoomManager->GetLastLocationPercentage();
    return last;
}

void MainMenuNavigator::ChooseTarget() {
    _hasTarget = true;
    startLocation = -1;  // that of the last visit
    const std::string name = TakeNameOfTarget();
    if (Room* room = RoomManager->FindRoom(name)) goToRoom = room;
    if (goToRoom && goToRoom->RoomType == Room::RoomTypes::MiniGame) goToRoom = nullptr;
    if (!goToRoom) {
        goToRoom = RoomManager->FindRoom(Room::RoomTypes::Entrance);
        Debug::LogWarningCat(GetType().name, " No Entrance type room found and no room with name ", name,
                             ". Main menu navigator will not work!");
    }
    gotToRoomName = goToRoom ? goToRoom->GetName() : "";
}

void MainMenuNavigator::Clickable_onPointerDown(DownInputData) {
    KillTweens();
    PunchScale();
    LoadRoom();
}

}  // namespace Framework::Core::Rooms
