#pragma once

#include "ads/RemoteAdsPriority.h"
#include "engine/core/Component.h"
#include "online/analytics/AnalyticsEventPipe.h"
#include "rooms/Room.h"

namespace Framework::Custom {

class DailyGiftManager;

/// Behind every fifth door that the child goes through, an advertisement fills the screen. While a gift is on its way
/// there is none.
class InterstitialAdHandler : public Behaviour {
public:
    static constexpr int kDoors = 5;
    /// After so many, the next one may show a neighbour town.
    static constexpr int kWatchedBeforeOwn = 4;

    /// Coming here doesn't count.
    std::vector<Ref<Room>> _ignoreRooms;
    Ref<CustomAdPriority> customAdPriority;

    void OnStart() override;
    void OnDisable() override;

private:
    void RoomLoaded(Room* room);
    static Task<> TryToShow(Ref<InterstitialAdHandler> self);
    static Task<bool> WatchInterstitialAd(Ref<DailyGiftManager> gifts);
    void ShowNeighbour();

    Ref<DailyGiftManager> _dailyGiftManager;
    Ref<RoomManager> _roomManger;
    int _roomLoadCounter = 0;
    int _interstitialCounter = 0;
    std::unique_ptr<Services::AnalyticsEventPipe> _analyticsEventPipe;
};

}  // namespace Framework::Custom
