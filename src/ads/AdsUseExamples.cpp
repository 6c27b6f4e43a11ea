#include "ads/AdsUseExamples.h"

#include "app/ads/AdSystem.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

void AdsUseExamples::OnStart() {
    showRewarded->OnClick.Add(this, &AdsUseExamples::ShowRewarded);
    showBanner->OnClick.Add(this, &AdsUseExamples::ShowBanner);
    hideBanner->OnClick.Add(this, &AdsUseExamples::HideBanner);
    showInterstitial->OnClick.Add(this, &AdsUseExamples::ShowInterstitial);
    hideBanner->GetGameObject().SetActive(false);
    AdSystem::GetInstance().RefreshState.Add(this, &AdsUseExamples::Refresh);
    Refresh();
}

void AdsUseExamples::OnDestroy() {
    if (_banner) _banner->Hide();
}

void AdsUseExamples::Refresh() {
    const AdSystem& adSystem = AdSystem::GetInstance();
    showRewarded->GetGameObject().SetActive(adSystem.TryGetLoaded<IRewardedAd>());
    showInterstitial->GetGameObject().SetActive(adSystem.TryGetLoaded<IInterstitialAd>());
    showBanner->GetGameObject().SetActive(!_banner && adSystem.TryGetLoaded<IBannerAd>());
}

void AdsUseExamples::ShowBanner() {
    HideBanner();
    IBannerAd* banner = AdSystem::GetInstance().TryGetLoaded<IBannerAd>();
    if (!banner) return Debug::LogError("WTF!", this);
    if (!banner->Show()) return;
    _banner = banner;
    showBanner->GetGameObject().SetActive(false);
    hideBanner->GetGameObject().SetActive(true);
}

void AdsUseExamples::HideBanner() {
    if (_banner) std::exchange(_banner, nullptr)->Hide();
    hideBanner->GetGameObject().SetActive(false);
    Refresh();
}

template <class Format>
Task<> AdsUseExamples::Watch(Ref<Button> button) {
    auto* ad = AdSystem::GetInstance().TryGetLoaded<Format>();
    if (!ad) {
        Debug::LogError("WTF!");
        co_return;
    }
    button->interactable = false;
    try {
        Debug::LogFormat("{0} was watched: {1}", ad->ToText(), co_await ad->ShowAsync());
    } catch (const TaskCancelled&) {
    } catch (const std::exception& error) {
        Debug::LogException(error);
    }
    if (button) button->interactable = true;
}

}  // namespace Framework::Custom
