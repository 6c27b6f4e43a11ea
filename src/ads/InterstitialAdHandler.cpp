/*
 * Counts the rooms that the child enters and, at every fifth, tries to show an interstitial.
 * `OnStart` subscribes to the room manager, `RoomLoaded` counts, and `TryToShow` chooses between a
 * network's picture and the town's own scene. Two counters drive this: one for doors, one for
 * pictures watched since the own scene last loaded.
 */
#include "ads/InterstitialAdHandler.h"

#include "app/ads/FreemiumAds.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "gifts/DailyGiftManager.h"
#include "rooms/RoomManager.h"
#include "rooms/navigation/RoomNavigator.h"

namespace Framework::Custom {

void InterstitialAdHandler::OnStart() {
    _analyticsEventPipe = std::make_unique<Services::AnalyticsEventPipe>();
    const auto* runner = ManagerRunner::FindManagerRunner();
    if (!runner) return;
    // Without a gift manager `TryToShow` always gives up, so no advertisement appears.
    runner->FillManager(_dailyGiftManager);
    if (runner->FillManager(_roomManger)) _roomManger->OnRoomLoaded.Add(this, &InterstitialAdHandler::RoomLoaded);
}

void InterstitialAdHandler::OnDisable() {
    _analyticsEventPipe.reset();
    if (_roomManger) _roomManger->OnRoomLoaded.Remove(this, &InterstitialAdHandler::RoomLoaded);
}

void InterstitialAdHandler::RoomLoaded(Room* room) {
    // Rooms that load without the child having navigated don't count.
    if (!RoomNavigator::NavigationHasBeenMade) return;
    if (std::ranges::any_of(_ignoreRooms, [room](const Ref<Room>& ignored) { return ignored == room; })) return;
    ++_roomLoadCounter;
    TryToShow(this);
    RoomNavigator::NavigationHasBeenMade = false;
}

Task<> InterstitialAdHandler::TryToShow(Ref<InterstitialAdHandler> self) {
    const Ref<DailyGiftManager> gifts = self->_dailyGiftManager;
    // A due gift leaves the counter as it is: if it blocks door 5, the next try comes at door 10.
    if (!self->_roomLoadCounter || self->_roomLoadCounter % kDoors || !gifts || gifts->ShouldReceiveGift()) co_return;
    Debug::LogFormat("{0} Showing interstitial. Room load counter: {1}", self->GetType().name, self->_roomLoadCounter);
    // After 4 watched pictures, 4 % 4 is 0 and the own scene may come. If it isn't switched on, a
    // network's picture follows and the count goes on to 5.
    const bool isOwnTurn = self->_interstitialCounter && self->_interstitialCounter % kWatchedBeforeOwn == 0;
    if (isOwnTurn && self->customAdPriority && self->customAdPriority->ForceShowCustomAds) {
        self->ShowNeighbour();
    } else {
        const bool isWatched = co_await WatchInterstitialAd(gifts);
        // The handler may have been destroyed while the picture was open.
        if (!self) co_return;
        if (isWatched) {
            ++self->_interstitialCounter;
            // `OnDisable` may have dropped the pipe during the wait.
            if (self->_analyticsEventPipe) self->_analyticsEventPipe->InvokeCustomEvent("showad_interstitial");
        }
    }
    // Also reached when nothing was ready or watched, so the next try is five doors away.
    self->_roomLoadCounter = 0;
}

void InterstitialAdHandler::ShowNeighbour() {
    World::Get().scenes.LoadAdditive("CustomeAdsScene").OnCompleted(this, [this] { _interstitialCounter = 0; });
}

Task<bool> InterstitialAdHandler::WatchInterstitialAd(Ref<DailyGiftManager> gifts) {
    if (!FreemiumAds::IsInterstitialReady()) co_return false;
    // A gift that becomes due meanwhile waits.
    gifts->enableDailyGifts = false;
    const bool isWatched = co_await FreemiumAds::WatchInterstitialAd();
    // The gifts may have gone during the wait, hence the second check.
    if (gifts) gifts->enableDailyGifts = true;
    co_return isWatched;
}

}  // namespace Framework::Custom
