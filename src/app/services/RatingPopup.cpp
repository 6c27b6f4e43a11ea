#include "app/services/RatingPopup.h"

#include "app/DeviceFacts.h"
#include "engine/core/Task.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr double kPauseBeforeRating = 5;

Task<> AskForRating() {
    ReviewTicket ticket = co_await Device::Get().RequestReview();
    if (ticket.error != 0) {
        Framework::Debug::LogWarningFormat("[RatingPopup] Could not show rating window. ({0}).", ticket.error);
        co_return;
    }
    co_await Delay(kPauseBeforeRating);
    const int error = co_await Device::Get().ShowReview(ticket);
    if (error != 0) Framework::Debug::LogWarningFormat("Could not show rating window. ({0})", error);
}

}  // namespace

void RatingPopup::RequestRatingWindow() {
    using namespace Framework::Core::App;
    if (AndroidVersion::SDK_INT() <= AndroidVersion::Lollipop)
        return Framework::Debug::LogInfo("[RatingPopup] Ignoring. Android version not supported.");
    AskForRating();
}

}  // namespace Services
