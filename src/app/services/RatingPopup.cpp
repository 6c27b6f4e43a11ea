#include "app/services/RatingPopup.h"

#include "app/DeviceFacts.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"

namespace Services {
namespace {

constexpr double kPauseBeforeRating = 5;

Task<> AskForRating() {
    ReviewTicket ticket = co_await Device::Get().RequestReview();
    if (ticket.error != 0) {
        Debug::LogWarningFormat("[RatingPopup] Could not show rating window. ({0}).", ticket.error);
        co_return;
    }
    co_await Delay(kPauseBeforeRating);
    const int error = co_await Device::Get().ShowReview(ticket);
    if (error != 0) Debug::LogWarningFormat("Could not show rating window. ({0})", error);
}

}  // namespace

void RatingPopup::RequestRatingWindow() {
    using namespace Framework::Core::App;
    if (AndroidVersion::SDK_INT() <= AndroidVersion::Lollipop)
        return Debug::LogInfo("[RatingPopup] Ignoring. Android version not supported.");
    AskForRating();
}

void RatingPopupManager::Initialize() {
    BaseManager::Initialize();
    IsInitialized = true;
}

Routine RatingPopupManager::FindGifts() {
    co_await Until{[] { return ManagerRunner::FindManagerRunner() != nullptr; }};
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
