/*
 * Copies the stored settings of each format into the SDK's own records. What the formats have in
 * common goes through one helper, and each Apply then adds its own fields. The constructors of the
 * advertisements call Apply, so a setting changed afterwards does not reach the SDK by itself.
 */
#include "ads/networks/KidSafeAdsConfig.h"

#include "engine/graphics/Screen.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

void ApplyToAllFormats(IKidSafeSdk::Settings& settings, bool hasParentalGate) {
    settings.isInProduction = true;
    // Test mode follows the build, on in a debug build and off otherwise, while the production
    // flag above is set in both.
    settings.isInTestMode = Debug::isDebugBuild();
    // This can only switch the gate on. A false setting leaves the value that the SDK's record
    // already has.
    if (hasParentalGate) settings.hasParentalGate = true;
}

}  // namespace

void KidSafeBannerAdsConfig::Apply(IKidSafeSdk::BannerSettings& banner) const {
    ApplyToAllFormats(banner, _parentalGate);
    banner.isAtTop = _position == Position::Top;
    // Every known size returns from its case, so a number without a name, such as 4, falls through
    // to the error below.
    switch (_size) {
        case KidSafeBannerSize::Size300X50:
            banner.size = {300, 50};
            return;
        case KidSafeBannerSize::Size320X50:
            banner.size = {320, 50};
            return;
        case KidSafeBannerSize::Size728X90:
            banner.size = {728, 90};
            return;
        case KidSafeBannerSize::Size300X250:
            banner.size = {300, 250};
            return;
    }
    throw std::out_of_range("The kid-safe network has no banner of size " + std::to_string(static_cast<int>(_size)));
}

void KidSafeInterstitialAdsConfig::Apply(IKidSafeSdk::InterstitialSettings& interstitials) const {
    ApplyToAllFormats(interstitials, _parentalGate);
    interstitials.hasBackButton = _enableBackButton;
    // Either way up counts as the same orientation. The screen is read once, at the time of the
    // call.
    switch (Screen::Get().orientation) {
        case ScreenOrientation::Portrait:
        case ScreenOrientation::PortraitTurnedOver:
            interstitials.orientation = IKidSafeSdk::Orientation::Portrait;
            return;
        case ScreenOrientation::Landscape:
        case ScreenOrientation::LandscapeTurnedOver:
            interstitials.orientation = IKidSafeSdk::Orientation::Landscape;
            return;
        case ScreenOrientation::Unknown:
            // With no known orientation the SDK is left free to use either.
            interstitials.orientation = IKidSafeSdk::Orientation::Any;
    }
}

void KidSafeRewardedAdsConfig::Apply(IKidSafeSdk::VideoSettings& videos) const {
    ApplyToAllFormats(videos, _parentalGate);
    videos.hasBackButton = _enableBackButton;
    videos.hasCloseButtonWithWarning = _enableCloseButton;
    videos.closesAtEnd = _enableCloseAtEnd;
    // As with the gate, false does not switch anything off but keeps the SDK's own value.
    if (_enableCloseButtonNoDelay) videos.hasCloseButtonAtOnce = true;
}

}  // namespace Framework::Custom
