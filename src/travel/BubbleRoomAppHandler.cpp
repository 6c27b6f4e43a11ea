/*
 * Handles taps on the bubble doors, each of which stands for an app. The door of the running app
 * navigates to a bubble room, that of another installed app saves the room and switches over, and
 * a missing app gets a popup. Leaving runs as a routine on the room manager's runner, while
 * _isPopupVisible and the canvas's children keep the popups to one at a time.
 */
#include "travel/BubbleRoomAppHandler.h"

#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "rooms/saving/SaveManager.h"
#include "travel/CoralynBubbleSpecialRoom.h"

namespace Framework::Custom {

/// Goes on when the door is gone with its room.
static Routine OpenOtherApp(int32_t gameId, std::string roomName, float startLocation) {
    auto* rooms = FindManager<RoomManager>();
    auto* saves = FindManager<SaveManager>();
    const auto* apps = FindManager<AppManager>();
    // Nothing has been changed up to here, so giving up needs no cleanup.
    if (!rooms || !saves || !apps || rooms->IsLoadingRoom()) co_return;
    rooms->ShowLoadingScreen();
    co_await NextFrame{};
    co_await NextFrame{};
    // Another room change may have begun during the two frames.
    if (rooms->IsLoadingRoom()) co_return;
    // If saving or unloading fails, the current room is kept and the other app isn't opened.
    if (!Guarded(rooms, "The child stays in the room", [&] { rooms->SaveAndUnloadCurrentRoom(); }))
        co_return rooms->StayInRoom();
    const bool isTold =
        Guarded(rooms, "The other app stays closed", [&] { saves->SetGoToRoomInfo(roomName, startLocation); });
    // The other app is opened only once the destination is stored. If either step fails, the room,
    // already unloaded, is loaded again.
    if (isTold && apps->OpenApp(gameId)) co_return;
    rooms->ReloadCurrentRoom();
    // The next start must not lead there.
    saves->SetGoToRoomInfo("", 0);
}

// Ids that aren't listed start in the middle, at 0.5.
float BubbleRoomAppHandler::GetCameraPosition(const std::string& bundleId) {
    if (bundleId == skyladBundleId) return 0.7f;
    const bool startsAtLeft =
        bundleId == coralynBundleId || bundleId == rosehallBundleId || bundleId == frostelBundleId;
    return startsAtLeft ? 0 : 0.5f;
}

void BubbleRoomAppHandler::OnStart() {
    for (const ButtonInfo& info : infos)
        if (info.clickable) info.clickable->onPointerTap.Add(this, &BubbleRoomAppHandler::Clickable_onPointerTap);
}

void BubbleRoomAppHandler::OnDisable() {
    // The loop runs over a copy, so destroying windows can't disturb it. Every child of the canvas
    // goes, so nothing permanent may be placed there.
    if (canvas)
        for (Transform* window : std::vector(canvas->GetTransform().GetChildren()))
            Object::Destroy(&window->GetGameObject());
    // Reset here so that the next popup doesn't depend on the destroyed window reporting that it
    // was hidden.
    _isPopupVisible = false;
}

void BubbleRoomAppHandler::Clickable_onPointerTap(UpInputData data) {
    const auto* touched = dynamic_cast<Clickable*>(data.target);
    // The check of touched keeps a target that is no Clickable from matching an entry whose
    // clickable is empty.
    const auto info =
        std::ranges::find_if(infos, [&](const ButtonInfo& i) { return touched && i.clickable == touched; });
    const auto* apps = FindManager<AppManager>();
    auto* rooms = FindManager<RoomManager>();
    if (info == infos.end() || !info->controller || !apps || !rooms) return;
    const std::string bundleId = info->controller->GetBundleId();
    Debug::LogInfoCat("Is active game? Identifier (", Device::Get().GetPackage().identifier, ") == ", bundleId);
    if (apps->IsActiveGame(info->controller->GetGameId())) {
        if (Room* room = SearchForBubbleRoom(*rooms)) return SetupAndGoToRoom(*room);
        return Debug::LogInfo("## Bubble type room was not found.", this);
    }
    const bool isInstalled = info->controller->IsAppInstalled();
    Debug::LogFormat("{0} -> info.controller.IsAppInstalled {1}", bundleId, isInstalled);
    if (isInstalled) {
        Debug::LogInfoCat(bundleId, " -> Opening app");
        // The routine unloads the room that this handler belongs to, so it runs on the manager's
        // runner and takes the room name by value.
        rooms->GetManagerRunner()->StartRoutine(
            OpenOtherApp(info->controller->GetGameId(), info->goToRoomName, info->startLocation));
    } else if (canvas && canvas->GetTransform().GetChildren().empty()) {
        Debug::LogInfoCat(bundleId, " -> show popup");
        GeneratePopup(*info, data.worldPosition);
    }
}

// The first bubble room with a special book wins; null if there is none.
Room* BubbleRoomAppHandler::SearchForBubbleRoom(const RoomManager& rooms) {
    for (const Ref<Room>& room : rooms.Rooms)
        if (auto* bubble = dynamic_cast<CoralynBubbleSpecialRoom*>(room.Get()); bubble && bubble->hasSpecialBook)
            return bubble;
    return nullptr;
}

void BubbleRoomAppHandler::SetupAndGoToRoom(Room& room) {
    auto* navigator = roomNavigatorReference ? roomNavigatorReference->GetComponent<RoomNavigator>() : nullptr;
    if (!navigator) {
        Debug::LogWarning(
            "## Room Navigator reference is null, please disable the Clickable object or add a reference "
            "to Room Navigator.",
            this);
        return;
    }
    // The target and the start position must be set before Navigate is called. The position
    // follows from the running app's identifier, not from the door's startLocation.
    navigator->goToRoom = &room;
    navigator->startLocation = GetCameraPosition(Device::Get().GetPackage().identifier);
    navigator->Navigate();  // with what the child holds
}

void BubbleRoomAppHandler::GeneratePopup(const ButtonInfo& info, Vector2 place) {
    // The flag is set only after a window was created, so a failed attempt doesn't block later
    // taps. The caller has checked the canvas.
    StreetPopUp* window = !_isPopupVisible && popUpWindow ? StreetPopUp::Create(*popUpWindow, *canvas, place) : nullptr;
    if (!window) return;
    _isPopupVisible = true;
    window->OnHideCallback.Add(this, &BubbleRoomAppHandler::WindowHidden);
    window->ClampInCamera(PopupAnimation);
    window->Setup(info.controller.Get(), PopupAnimation);
    window->Animate(PopupAnimation);
}

}  // namespace Framework::Custom
