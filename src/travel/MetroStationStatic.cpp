/*
 * Fills in a station's board on start and changes it when told to. `OnStart` finds the town's
 * number once and uses it for both the sign and the icon. The icon on the map's marker is shown
 * first, and a loaded one replaces it later. Text, door digits and the board's visibility then
 * change only through the public calls, which do nothing where the part they need is absent.
 */
#include "travel/MetroStationStatic.h"

#include "app/GameInformations.h"
#include "engine/device/Device.h"

namespace Framework::Custom {

constexpr size_t kSharedDigits = 2;  // with which the numbers of all towns begin

void MetroStationStatic::OnStart() {
    const int32_t gameId = FindOwnGameId();
    if (currentStationIndicator) currentStationIndicator->SetText(GetStationNumber(gameId));
    // Until the app's newest one is there, and for good where it can't be had.
    const MetroGameMarker* own = metroCanvas ? metroCanvas->currentMarker.Get() : nullptr;
    if (own && own->iconImage) ShowIcon(own->iconImage->sprite.Get());
    LoadIcon(this, gameId);
    if (metroBoard) metroBoard->SetActive(false);
}

// The app manager's answer counts first. Where it is 0, or there is no manager, the number built
// into the app is taken, and 0 is left if that is missing too.
int32_t MetroStationStatic::FindOwnGameId() const {
    const auto* apps = FindManager<AppManager>();
    const int32_t known = apps ? apps->GetGameIdFromIdentifier(Device::Get().GetPackage().identifier) : 0;
    const auto* build = App::GameInformations::GetInstance();
    return known || !build ? known : build->GameId;
}

// 1234 gives "34", while 12 stays "12", so that the sign is never empty.
std::string MetroStationStatic::GetStationNumber(int32_t gameId) {
    const std::string digits = std::to_string(gameId);
    return digits.size() > kSharedDigits ? digits.substr(kSharedDigits) : digits;
}

Task<> MetroStationStatic::LoadIcon(Ref<MetroStationStatic> self, int32_t gameId) {
    if (!self->_iconLoader) self->_iconLoader.emplace(FindManager<AppManager>());
    Sprite* icon = co_await self->_iconLoader->LoadIconAsync(gameId);
    // The station may be destroyed during the wait, so the reference is tested again before it is
    // used.
    if (self) self->ShowIcon(icon);
}

void MetroStationStatic::ShowIcon(Sprite* icon) {
    if (!icon || !gameIconSpriteRenderer) return;
    // Fits the icon by its height: one 1.54 high is scaled by 0.5. A null icon never gets here, so
    // a failed load keeps the earlier picture.
    const float scale = CONST_desiredIconSize / icon->GetSize().y;
    gameIconSpriteRenderer->SetSprite(icon);
    gameIconSpriteRenderer->GetTransform().SetLocalScale({scale, scale, scale});
}

void MetroStationStatic::ActivateMetroBoard() {
    if (metroBoard) metroBoard->SetActive(true);
}
void MetroStationStatic::SetTimerText(const std::string& text) {
    if (timerTextMesh) timerTextMesh->SetText(text);
}

DoorWithDigitsPin* MetroStationStatic::GetDoor() const {
    const GameObject* door = doorWithDigitsPin.GetGameObject();
    return door ? door->GetComponent<DoorWithDigitsPin>() : nullptr;
}
void MetroStationStatic::ShowDoorPassword() {
    if (DoorWithDigitsPin* door = GetDoor()) door->ShowDigits();
}
void MetroStationStatic::HideDoorPassword() {
    if (DoorWithDigitsPin* door = GetDoor()) door->HideDigits();
}

}  // namespace Framework::Custom
