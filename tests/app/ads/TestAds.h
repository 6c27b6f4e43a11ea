#pragma once

#include "TestWorld.h"
#include "app/ads/AdSystem.h"
#include "app/ads/FreemiumAds.h"

namespace Framework {

/// Does what its test says.
class TestAd : public virtual IAd {
public:
    AdLoadState state = AdLoadState::Loaded;
    bool enabled = true;
    /// What comes of a request.
    AdLoadState answer = AdLoadState::FailedToLoad;
    bool throws = false;
    std::vector<double> requests;  // when

    void Become(AdLoadState newState) {
        state = newState;
        LoadStateChanged(state);
    }

    bool IsEnabled() const override { return enabled; }
    void SetEnabled(bool newEnabled) override {
        enabled = newEnabled;
        EnabledStateChanged(enabled);
    }
    AdLoadState GetLoadState() const override { return state; }
    Task<AdLoadState> RequestAsync(CancellationToken) override {
        requests.push_back(Time::Real());
        if (throws) throw std::runtime_error("no picture");
        Become(answer);
        co_return state;
    }
    bool CanBeDisplayed() const override { return enabled && state == AdLoadState::Loaded; }
    std::string ToText() const override { return "TestAd"; }
};

class TestBanner : public TestAd, public IBannerAd {
public:
    bool visible = false;
    int shows = 0;

    bool Show() override {
        ++shows;
        visible = true;
        VisibleStateChanged(this, true);
        return true;
    }
    void Hide() override {
        if (std::exchange(visible, false)) VisibleStateChanged(this, false);
    }
    bool IsVisible() const override { return visible; }
};

/// Ends when the test completes it.
class TestPicture : public TestAd, public IInterstitialAd, public IRewardedAd {
public:
    CompletionSource<bool> showing;
    Task<bool> ShowAsync() override { return showing.GetTask(); }
};

/// One network with these advertisements, in the world that is there.
inline void StartTestNetwork(TestWorld& world, AdList ads) {
    struct Installer : IInitializeAdSystem {
        AdList ads;
        Task<AdList> InitializeAsync(CancellationToken) override { co_return ads; }
    };
    AdSystem::initializers = {{"Installer", "mock", [ads] {
                                   auto installer = std::make_unique<Installer>();
                                   installer->ads = ads;
                                   return installer;
                               }}};
    AdSystem::GetInstance().Initialize();
    AdSystem::initializers.clear();
    world.StepFrames(3);
}

}  // namespace Framework
