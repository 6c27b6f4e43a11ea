#include "ads/BannerAdHandler.h"

#include "app/ads/FreemiumAds.h"
#include "framework/managers/ManagerRunner.h"
#include "menus/MenuManager.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void BannerAdHandler::OnStart() {
    if (_hideHandle) _hideHandle->GetCounter().CountChanged.Add(this, &BannerAdHandler::Recheck);
    if (auto* runner = ManagerRunner::FindManagerRunner()) {
        runner->OnFocus.Add(this, &BannerAdHandler::Refresh);
        runner->FillManager(_roomManager);
        if (auto* phones = runner->GetManager<PhoneSystemManager>()) _phone = phones->GetPhoneUI();
        if (auto* menus = runner->GetManager<MenuManager>()) _drawer = menus->GetMenuCharacter();
    }
    if (_roomManager) {
        _loadingScreenVisible = _roomManager->IsLoadingRoom();
        _roomManager->OnLoadingScreenShow.Add(this, &BannerAdHandler::LoadingScreenShown);
        _roomManager->OnLoadingScreenHide.Add(this, &BannerAdHandler::LoadingScreenHidden);
    }
    if (_phone) {
        _phone->OnShown.Add(this, &BannerAdHandler::Refresh);
        _phone->OnHid.Add(this, &BannerAdHandler::Refresh);
    }
    if (_drawer) {
        _drawer->OnOpened.Add(this, &BannerAdHandler::Refresh);
        _drawer->OnClosed.Add(this, &BannerAdHandler::DrawerClosed);
    }
    Refresh();
    FreemiumAds::AdSystemRefreshState.Add(this, &BannerAdHandler::Recheck);
    Recheck();
}

void BannerAdHandler::OnDestroy() {
    if (_hideHandle) _hideHandle->GetCounter().CountChanged.Remove(this, &BannerAdHandler::Recheck);
    _hold.reset();
    FreemiumAds::HideBannerAd();
}

void BannerAdHandler::Recheck() {
    if (CanShow())
        FreemiumAds::ShowBannerAd();
    else
        FreemiumAds::HideBannerAd();
}

void BannerAdHandler::LoadingScreenShown() {
    _loadingScreenVisible = true;
    Refresh();
}
void BannerAdHandler::LoadingScreenHidden() {
    _loadingScreenVisible = false;
    Refresh();
}

/// It may open again at once, on another page.
void BannerAdHandler::DrawerClosed() { CallLater(&BannerAdHandler::Refresh, 0); }

void BannerAdHandler::Refresh() {
    if (!ShouldHide())
        _hold.reset();
    else if (!_hold && _hideHandle)
        _hold = GetHideCounterHandle();
}

bool BannerAdHandler::ShouldHide() const {
    if (_loadingScreenVisible || (_phone && _phone->IsVisible())) return true;
    // Between both, the menus would hang over the people in it.
    if (_drawer && _drawer->isOpen) return true;
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    return room && std::ranges::any_of(_ignoreRooms, [room](const Ref<Room>& ignored) { return ignored == room; });
}

}  // namespace Framework::Custom
