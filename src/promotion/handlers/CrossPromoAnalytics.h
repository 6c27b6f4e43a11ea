#pragma once

#include "online/analytics/AnalyticsEventPipe.h"
#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"

namespace Framework::Core::Rooms {
class Room;
}

namespace Services {

/// Reports, whenever a child leaves the main menu for a room, which banners it saw there, and whether there was a
/// network.
class CrossPromoAnalytics : public Behaviour {
public:
    Ref<CrossPromoFeatureHandlerBehaviour> _cornerBannerScriptable, _verticalBannerScriptable;

    void OnStart() override;

private:
    Routine FollowRooms();
    void RoomLoaded(Framework::Core::Rooms::Room* room);
    void SendState();

    std::unique_ptr<AnalyticsEventPipe> _analyticsEventPipe;
    bool _isCornerShown = false, _isVerticalShown = false;  // as the banners last told
    bool _wasInMainMenu = false;
};

}  // namespace Services
