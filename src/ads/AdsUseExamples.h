#pragma once

#include "app/ads/IAd.h"
#include "engine/core/Component.h"
#include "engine/ui/Button.h"

namespace Framework::Custom {

/// Shows how a scene uses the networks by itself, with a button for each format: those that can be shown are there.
class AdsUseExamples : public Behaviour {
public:
    Ref<Button> showRewarded, showBanner, hideBanner, showInterstitial;

    void OnStart() override;
    void OnDestroy() override;

private:
    void Refresh();
    void ShowBanner();
    void HideBanner();
    void ShowInterstitial() { Watch<IInterstitialAd>(showInterstitial); }
    void ShowRewarded() { Watch<IRewardedAd>(showRewarded); }
    template <class Format>
    static Task<> Watch(Ref<Button> button);

    IBannerAd* _banner = nullptr;  // the one that is seen
};

}  // namespace Framework::Custom
