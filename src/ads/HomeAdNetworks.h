#pragma once

#include "ads/networks/IKidSafeSdk.h"
#include "ads/networks/IKidsNetworkSdk.h"
#include "ads/networks/IMediationSdk.h"
#include "engine/core/Ref.h"

namespace Framework::Custom {

/// Stands in for the SDKs of all networks at home: it needs no server, and draws its advertisements itself. They can go
/// wrong in all the ways that those of others do.
class HomeAdNetworks final : public IMediationSdk, public IKidsNetworkSdk, public IKidSafeSdk {
public:
    /// Seconds until each answer.
    float delay = 0.5f;
    bool failsToLoad = false, failsToShow = false;
    /// There is no answer at all, and no picture.
    bool isSilent = false;
    bool answersOnOtherThreads = false;
    /// For those who see a picture to its end.
    bool givesRewards = true;

    /// "late", "failing", "unseen" (the pictures don't open), "silent", "threads", or nothing. False for other words.
    bool Behave(const std::string& how);
    /// The town's advertisements come from here from now on.
    void Enter();
    ~HomeAdNetworks() override;

    // What all networks have in common ------------------------------------------------------------------------------

    /// As all answers come: later, and maybe elsewhere.
    void Answer(std::function<void()> answer);
    struct Showing {
        std::function<void()> opened, failed, rewarded, closed;
    };
    /// Fills the screen, until somebody touches the cross.
    void ShowPicture(Showing showing);
    /// A size in pixels; the picture keeps its proportions in there.
    void ShowBannerPicture(Engine::Vector2 size);
    void HideBannerPicture();

    // The mediation network -------------------------------------------------------------------------------------------

    std::unique_ptr<IMediationSdk::Banner> CreateBanner(const std::string& adUnit,
                                                        const BannerConfiguration& setup) override;
    std::unique_ptr<FullScreen> CreateInterstitial(const std::string& adUnit) override;
    std::unique_ptr<FullScreen> CreateRewarded(const std::string& adUnit) override;
    void SetMetaData(const std::string&, const std::string&) override {}
    void Initialize(const std::string& appKey) override;
    /// There is none: a line in the log tells that somebody has asked for it.
    void LaunchTestSuite() override;

    // The kids' network -----------------------------------------------------------------------------------------------

    void Initialize(const std::string& developerId, const std::string& securityToken) override;
    bool IsInitialized() const override { return _isKidsNetworkReady; }
    void AddComponent(Engine::GameObject&, const std::string&, const std::string&) override {}
    void LoadBanner(bool isShownOnLoad, IKidsNetworkSdk::BannerPosition position) override;
    void ShowBanner() override;
    void HideBanner() override { HideBannerPicture(); }
    void LoadInterstitial() override { LoadForKids(OnInterstitial); }
    void ShowInterstitial() override { ShowForKids(OnInterstitial, false); }
    void LoadRewarded() override { LoadForKids(OnRewarded); }
    void ShowRewarded() override { ShowForKids(OnRewarded, true); }

    // The kid-safe network --------------------------------------------------------------------------------------------

    void Initialize(bool) override {}
    std::unique_ptr<IKidSafeSdk::Banner> CreateBanner() override;
    bool IsInterstitialAvailable(int) const override { return false; }
    void LoadInterstitial(int placementId) override { LoadSafely(interstitials.callback, placementId); }
    void PlayInterstitial(int placementId) override { PlaySafely(interstitials.callback, placementId); }
    void LoadVideo(int placementId) override { LoadSafely(videos.callback, placementId); }
    void PlayVideo(int placementId) override { PlaySafely(videos.callback, placementId); }
    void LoadSafely(const IKidSafeSdk::Callback& callback, int placementId);

private:
    void LoadForKids(const IKidsNetworkSdk::Callback& callback);
    void ShowForKids(const IKidsNetworkSdk::Callback& callback, bool isRewarded);
    void PlaySafely(const IKidSafeSdk::Callback& callback, int placementId);

    bool _isKidsNetworkReady = false;
    Engine::Ref<Engine::GameObject> _banner;
};

}  // namespace Framework::Custom
