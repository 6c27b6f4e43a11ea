#include "app/ads/AdSystem.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "app/ads/AdSystemUtils.h"
#include "app/ads/AppPlayingTokenSource.h"
#include "app/ads/LoadAdSystem.h"
#include "app/ads/TestAds.h"
#include "engine/audio/AudioListener.h"
#include "engine/device/DesktopDevice.h"

using namespace Framework;

class AdSystemTest : public testing::Test {
protected:
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    AdSystem& ads = AdSystem::GetInstance();
};

TEST_F(AdSystemTest, TheFirstThatIsLoadedIsShown) {
    const auto fifth = std::make_shared<TestBanner>(), notLoaded = std::make_shared<TestBanner>(),
               third = std::make_shared<TestBanner>();
    notLoaded->state = AdLoadState::Loading;
    StartTestNetwork(world, {fifth, notLoaded, third});
    EXPECT_EQ(ads.GetInitState(), AdSystem::InitializeState::Initialized);
    EXPECT_EQ(third->NetworkName, "mock");
    int refreshes = 0;
    const Subscription subscription = ads.RefreshState.Add([&] { ++refreshes; });
    ads.SetPriority(fifth.get(), 5);
    ads.SetPriority(third.get(), 3);
    EXPECT_EQ(ads.TryGetLoaded<IBannerAd>(), third.get());
    ads.SetActive(third.get(), true);
    EXPECT_EQ(refreshes, 2) << "it was active before";
    ads.SetActive(third.get(), false);
    EXPECT_EQ(refreshes, 3);
    EXPECT_EQ(ads.TryGetLoaded<IBannerAd>(), fifth.get());
    EXPECT_FALSE(ads.TryGetLoaded<IInterstitialAd>());
}

TEST_F(AdSystemTest, ANetworkThatCannotStartLeavesTheOthersAlone) {
    struct Refusing : IInitializeAdSystem {
        Task<AdList> InitializeAsync(CancellationToken) override { throw std::runtime_error("closed"); }
    };
    struct Unwanted : Refusing, IValidateAdSystem {
        bool ShouldUse() const override { return false; }
    };
    struct Willing : IInitializeAdSystem {
        Task<AdList> InitializeAsync(CancellationToken) override { co_return AdList{std::make_shared<TestBanner>()}; }
    };
    AdSystem::initializers = {
        {"Broken", "a", []() -> std::unique_ptr<IInitializeAdSystem> { throw std::runtime_error("broken"); }},
        {"Unwanted", "b", [] { return std::make_unique<Unwanted>(); }},
        {"Refusing", "c", [] { return std::make_unique<Refusing>(); }},
        {"Willing", "d", [] { return std::make_unique<Willing>(); }}};
    ads.Initialize();
    ads.Initialize();
    AdSystem::initializers.clear();
    world.StepFrames(3);
    EXPECT_TRUE(world.TakeLog("Failed to create instance of Broken"));
    EXPECT_TRUE(world.TakeLog("broken"));
    EXPECT_TRUE(world.TakeLog("Failed to initialize c"));
    EXPECT_TRUE(world.TakeLog("closed"));
    EXPECT_EQ(ads.Get<IBannerAd>().size(), 1u);
}

TEST_F(AdSystemTest, WithoutNetworksThereIsNothing) {
    ads.Initialize();
    EXPECT_TRUE(world.TakeLog("Could not find"));
    EXPECT_EQ(ads.GetInitState(), AdSystem::InitializeState::NoSdks);
    EXPECT_FALSE(FreemiumAds::ShowBannerAd());
    EXPECT_TRUE(world.TakeLog("AdSystem not yet ready"));
}

TEST_F(AdSystemTest, PointsBecomePixels) {
    for (const auto& [density, points, pixels] :
         {std::tuple{320.f, 50, 100}, std::tuple{240.f, 1, 2}, std::tuple{400.f, 1, 2}}) {
        device.density = {density, density};
        EXPECT_EQ(AdSystemUtils::GetPixelsHeight(points), pixels) << density;
    }
}

TEST(AppPlayingTokenSourceTest, WorkHearsThatTheGameHasEnded) {
    std::optional<TestWorld> world(std::in_place);
    CancellationSource single = AppPlayingTokenSource::Create(), other = AppPlayingTokenSource::Create();
    single.Cancel();
    EXPECT_FALSE(other.IsCancelled());
    world.reset();
    EXPECT_TRUE(other.IsCancelled());
}

// Loading -------------------------------------------------------------------------------------------------------------

TEST_F(AdSystemTest, WhatFailsToLoadIsTriedAgainEachMinute) {
    const auto ad = std::make_shared<TestBanner>();
    ad->state = AdLoadState::None;
    StartTestNetwork(world, {ad});
    EXPECT_EQ(ad->requests.size(), 1u) << "at once";

    Time::SetScale(0);
    world.Run(59);
    EXPECT_EQ(ad->requests.size(), 1u);
    ad->throws = true;
    world.Run(2);
    EXPECT_EQ(ad->requests.size(), 2u) << "also while game time stands still";
    EXPECT_TRUE(world.TakeLog("Exception during RequestAsync for ad TestAd"));
    EXPECT_TRUE(world.TakeLog("no picture"));

    ad->throws = false;
    ad->answer = AdLoadState::Loaded;
    world.Run(118);
    EXPECT_EQ(ad->requests.size(), 2u) << "twice as long after an error";
    world.Run(3);
    EXPECT_EQ(ad->requests.size(), 3u);
    world.Run(200);
    EXPECT_EQ(ad->requests.size(), 3u) << "it is there";
    ad->Become(AdLoadState::None);
    world.StepFrames(2);
    EXPECT_EQ(ad->requests.size(), 4u) << "what was shown is replaced at once";
    Time::SetScale(1);
}

TEST_F(AdSystemTest, NothingIsLoadedWithoutInternetOrWhileItIsSwitchedOff) {
    const auto ad = std::make_shared<TestBanner>();
    ad->state = AdLoadState::None;
    device.network = Network::None;
    StartTestNetwork(world, {ad});
    world.Run(100);
    EXPECT_TRUE(ad->requests.empty());
    device.network = Network::Mobile;
    world.Run(15);
    EXPECT_TRUE(ad->requests.empty()) << "it is asked for once a minute";
    LoadAdSystem::ResetAdSystemsRetryTimerValues<IInterstitialAd>();
    world.StepFrames(2);
    EXPECT_TRUE(ad->requests.empty());
    LoadAdSystem::ResetAdSystemsRetryTimerValues();
    world.StepFrames(2);
    EXPECT_EQ(ad->requests.size(), 1u);
    ad->SetEnabled(false);
    world.Run(100);
    EXPECT_EQ(ad->requests.size(), 1u);
    ad->SetEnabled(true);
    world.StepFrames(2);
    EXPECT_EQ(ad->requests.size(), 2u);
}

// Showing -------------------------------------------------------------------------------------------------------------

TEST_F(AdSystemTest, ABetterBannerTakesThePlaceOfAnother) {
    const auto plain = std::make_shared<TestBanner>(), better = std::make_shared<TestBanner>();
    better->state = AdLoadState::Loading;
    StartTestNetwork(world, {plain, better});
    ads.SetPriority(plain.get(), 1);
    std::string heard;
    const Subscription subscription =
        FreemiumAds::BannerVisibilityChanged.Add([&](bool visible) { heard += visible ? "seen " : "hidden "; });
    EXPECT_TRUE(FreemiumAds::ShowBannerAd());
    EXPECT_TRUE(FreemiumAds::ShowBannerAd());
    EXPECT_EQ(plain->shows, 1);
    EXPECT_EQ(heard, "seen ");
    better->Become(AdLoadState::Loaded);
    EXPECT_TRUE(FreemiumAds::ShowBannerAd());
    EXPECT_EQ(heard, "seen hidden seen ");
    EXPECT_TRUE(better->visible && !plain->visible);
    plain->Show();
    plain->Hide();
    EXPECT_EQ(heard, "seen hidden seen ") << "nobody wants to see that one";
    FreemiumAds::HideBannerAd();
    EXPECT_FALSE(FreemiumAds::IsBannerVisible() || better->visible);
}

TEST_F(AdSystemTest, TheGameIsSilentWhileAPictureFillsTheScreen) {
    const auto picture = std::make_shared<TestPicture>();
    StartTestNetwork(world, {picture});
    struct Case {
        Task<bool> (*watch)();
        bool (*isReady)();
        const char* fault;
    };
    for (const Case& c : {Case{&FreemiumAds::WatchInterstitialAd, &FreemiumAds::IsInterstitialReady,
                               "Could not show interstitial ad. Exception: torn"},
                          {&FreemiumAds::WatchRewardedAd, &FreemiumAds::IsRewardedReady,
                           "Rewarded ad. Something went wrong. Exception: torn"}}) {
        SCOPED_TRACE(c.fault);
        picture->showing = {};
        AudioListener::SetVolume(0.5f);
        const Task<bool> broken = c.watch();
        EXPECT_EQ(AudioListener::GetVolume(), 0);
        EXPECT_FALSE(c.isReady());
        const Task<bool> second = c.watch();
        EXPECT_TRUE(second.IsDone() && !second.GetResult());
        picture->showing.Fail(std::make_exception_ptr(std::runtime_error("torn")));
        world.StepFrames(2);
        EXPECT_FALSE(broken.GetResult());
        EXPECT_TRUE(world.TakeLog(c.fault));
        EXPECT_EQ(AudioListener::GetVolume(), 1);

        picture->showing = {};
        const Task<bool> watched = c.watch();
        picture->showing.Complete(true);
        world.StepFrames(2);
        EXPECT_TRUE(watched.GetResult());
        EXPECT_TRUE(c.isReady());
    }
}
