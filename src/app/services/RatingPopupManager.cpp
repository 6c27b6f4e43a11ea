#include "app/services/RatingPopupManager.h"

#include "app/services/RatingPopup.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"

namespace Services {

void RatingPopupManager::Initialize() {
    BaseManager::Initialize();
    IsInitialized = true;
}

Routine RatingPopupManager::FindGifts() {
    co_await ManagerRunner::Arrival();
    _dailyGiftManager = FindManager<DailyGiftManagerBase>();
    if (_dailyGiftManager) _dailyGiftManager->OnCollected.Add(this, &RatingPopupManager::Collected);
}

void RatingPopupManager::Collected() {
    const bool isAsking = _dailyGiftManager->giftIndex > 0;
    Debug::LogFormat("{0} Trying to show rating popup", GetType().name);
    Debug::LogFormat("{0} Can show {1}", GetType().name, isAsking);
    if (isAsking) RatingPopup::RequestRatingWindow();
}

}  // namespace Services
