#include "promotion/handlers/CrossPromoAnalytics.h"

#include "app/services/ServicesManager.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"

namespace Services {
namespace {

std::string GetShowState(bool isShown) { return isShown ? "visible" : "hidden"; }

}  // namespace

void CrossPromoAnalytics::OnStart() {
    _analyticsEventPipe = std::make_unique<AnalyticsEventPipe>();
    const auto follow = [this](const CrossPromoFeatureHandlerBehaviour& handler, bool& isShown) {
        if (handler.GetSystem()) handler.GetSystem()->Display.Add(this, [&isShown](bool shown) { isShown = shown; });
    };
    if (_cornerBannerScriptable) follow(*_cornerBannerScriptable, _isCornerShown);
    if (_verticalBannerScriptable) follow(*_verticalBannerScriptable, _isVerticalShown);
    StartRoutine(FollowRooms());
}

Routine CrossPromoAnalytics::FollowRooms() {
    co_await ManagerRunner::Arrival();
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &CrossPromoAnalytics::RoomLoaded);
}

void CrossPromoAnalytics::RoomLoaded(Room* room) {
    const bool isInMainMenu = room->RoomType == Room::RoomTypes::MainMenu;
    if (std::exchange(_wasInMainMenu, isInMainMenu) && !isInMainMenu) SendState();
}

void CrossPromoAnalytics::SendState() {
    const bool isOnline = ServicesManager::IsInternetConnectionAvailable();
    _analyticsEventPipe->InvokeCustomEvent("cross_promo_state",
                                           {{"corner_banner", GetShowState(_isCornerShown)},
                                            {"vertical_banner", GetShowState(_isVerticalShown)},
                                            {"internet_state", isOnline ? "available" : "not_available"}});
}

}  // namespace Services
