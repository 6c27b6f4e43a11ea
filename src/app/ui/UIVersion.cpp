#include "app/ui/UIVersion.h"

#include "app/GameInformations.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::UI {
namespace {

/// The third of the numbers that the apps of a group share: "4" of "0.0.4".
std::string GetKindOfSaves(const std::string& sharingVersion) {
    const size_t second = sharingVersion.find('.', sharingVersion.find('.') + 1);
    if (second == std::string::npos) return "";
    return sharingVersion.substr(second + 1, sharingVersion.find('.', second + 1) - second - 1);
}

}  // namespace

void UIVersion::OnCreate() {
    if (GetTransform().GetParent()) World::Get().scenes.Keep(GetTransform().GetRoot().GetGameObject());
}

void UIVersion::OnStart() { ManagerRunner::OnManagersReady.Add(this, &UIVersion::HandleManagersReady); }

void UIVersion::HandleManagersReady() {
    // A game that starts anew brings another label.
    if (SceneManager::FindAllIn<UIVersion>(GetScene(), Include::Inactive).size() > 1)
        return DestroyNow(&GetTransform().GetRoot().GetGameObject());
    const auto* saves = FindManager<SaveManager>();
    const auto* build = Core::App::GameInformations::GetInstance();
    if (Text && saves && build)
        Text->text = "v" + build->Version + "-s" + GetKindOfSaves(saves->GetSharingVersion()) + "-" +
                     saves->GetBuildVersion() + "-" + OperatingSystem;
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &UIVersion::HandleRoomLoad);
}

void UIVersion::HandleRoomLoad(Room* room) { ToggleVersion(room && room->RoomType == Room::RoomTypes::MainMenu); }

void UIVersion::ToggleVersion(bool enable) {
    if (Text) Text->SetEnabled(enable);
}

}  // namespace Framework::UI
