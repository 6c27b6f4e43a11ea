#include "ambience/MenuBackgroundController.h"

#include "framework/extensions/SceneExtensions.h"
#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void MenuBackgroundController::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &MenuBackgroundController::RoomLoaded);
}

void MenuBackgroundController::RoomLoaded(Room* room) {
    if (!menuParalax) menuParalax = FindComponent<Paralax>([](const Paralax&) { return true; });
    if (menuParalax) menuParalax->GetGameObject().SetActive(room->RoomType == Room::RoomTypes::MainMenu);
}

}  // namespace Framework::Custom
