#include "menus/BlackBorderBehaviour.h"

#include "app/ads/FreemiumAds.h"
#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void BlackBorderBehaviour::OnEnable() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &BlackBorderBehaviour::RoomLoaded);
    FreemiumAds::BannerVisibilityChanged.Add(this, &BlackBorderBehaviour::SetBannerVisible);
    SetBannerVisible(FreemiumAds::IsBannerVisible());
}

void BlackBorderBehaviour::OnDisable() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Remove(this, &BlackBorderBehaviour::RoomLoaded);
    FreemiumAds::BannerVisibilityChanged.Remove(this, &BlackBorderBehaviour::SetBannerVisible);
    SetBannerVisible(false);
}

void BlackBorderBehaviour::SetBannerVisible(bool visible) {
    if (blackBorderUi) blackBorderUi->SetBannerVisible(visible);
}

void BlackBorderBehaviour::RoomLoaded(Room*) {
    if (blackBorderUi) blackBorderUi->RefreshLayout();
}

}  // namespace Framework::Custom
