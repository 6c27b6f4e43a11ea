#include <gtest/gtest.h>

#include <thread>

#include "TestFolder.h"
#include "TestWorld.h"
#include "ads/AdNetworks.h"
#include "ads/networks/AdSdks.h"
#include "ads/networks/KidSafeAdSystemInstaller.h"
#include "ads/networks/KidSafeAds.h"
#include "ads/networks/KidsNetworkAds.h"
#include "ads/networks/MediationAds.h"
#include "app/ads/AdSystem.h"
#include "engine/content/Resources.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Screen.h"

using namespace Framework;
using namespace Framework::Custom;

namespace {

// SDKs that count what they are asked for, and answer when the test does.

struct CountingBanner : IMediationSdk::Banner {
    int loads = 0, hides = 0;
    bool isSeen = false;
    void Load() override { ++loads; }
    void Show() override { isSeen = true; }
    void Hide() override {
        isSeen = false;
        ++hides;
    }
};
struct CountingPicture : IMediationSdk::FullScreen {
    int loads = 0, shows = 0;
    bool isReady = false;
    bool IsAdReady() const override { return isReady; }
    void Load() override { ++loads; }
    void Show() override { ++shows; }
    void FinishLoad() {
        isReady = true;
        OnAdLoaded("");
    }
};

struct MediationForTests : IMediationSdk {
    CountingBanner* banner = nullptr;
    CountingPicture *interstitial = nullptr, *rewarded = nullptr;
    BannerConfiguration configuration;
    std::vector<std::string> metaData;
    std::string appKey;

    std::unique_ptr<Banner> CreateBanner(const std::string&, const BannerConfiguration& setup) override {
        configuration = setup;
        auto made = std::make_unique<CountingBanner>();
        banner = made.get();
        return made;
    }
    static std::unique_ptr<FullScreen> Make(CountingPicture*& place) {
        auto made = std::make_unique<CountingPicture>();
        place = made.get();
        return made;
    }
    std::unique_ptr<FullScreen> CreateInterstitial(const std::string&) override { return Make(interstitial); }
    std::unique_ptr<FullScreen> CreateRewarded(const std::string&) override { return Make(rewarded); }
    void SetMetaData(const std::string& key, const std::string& value) override { metaData.push_back(key + value); }
    void Initialize(const std::string& key) override { appKey = key; }
    void LaunchTestSuite() override {}
};

struct KidsNetworkForTests : IKidsNetworkSdk {
    int loads = 0;
    void Initialize(const std::string&, const std::string&) override {}
    bool IsInitialized() const override { return true; }
    void AddComponent(GameObject&, const std::string&, const std::string&) override {}
    void LoadBanner(bool, BannerPosition) override {}
    void ShowBanner() override {}
    void HideBanner() override {}
    void LoadInterstitial() override { ++loads; }
    void ShowInterstitial() override {}
    void LoadRewarded() override { ++loads; }
    void ShowRewarded() override {}
};

struct KidSafeForTests : IKidSafeSdk {
    struct SafeBanner : Banner {
        void Load(int) override {}
        void Play() override {}
        void Close() override {}
    };
    bool isAvailable = false;
    int loads = 0;
    void Initialize(bool) override {}
    std::unique_ptr<Banner> CreateBanner() override { return std::make_unique<SafeBanner>(); }
    bool IsInterstitialAvailable(int) const override { return isAvailable; }
    void LoadInterstitial(int) override { ++loads; }
    void PlayInterstitial(int) override {}
    void LoadVideo(int) override { ++loads; }
    void PlayVideo(int) override {}
};

}  // namespace

class NetworksTest : public testing::Test {
protected:
    ~NetworksTest() { AdSdks::Set(nullptr, nullptr, nullptr); }

    TestFolder folder;
    DesktopDevice device{folder.path};
    MediationForTests mediation;
    KidsNetworkForTests kids;
    KidSafeForTests kidSafe;
    TestWorld world;
};

// The mediation network -----------------------------------------------------------------------------------------------

TEST_F(NetworksTest, ABannerFitsIntoItsShareOfTheScreen) {
    const Screen before = Screen::Get();
    Screen::Get().SetSize({1080, 2400});
    device.density = {440, 440};
    auto& config = DataAsset::Make<MediationAdsConfig>();
    config._bannerSizes = MediationAdsConfig::BannerSizes::ADAPTIVE;
    const auto getSize = [&] {
        const IMediationSdk::BannerSize size = MediationBannerAd::CreateBannerSize(config);
        return std::pair(size.width, size.height);
    };
    EXPECT_EQ(getSize(), std::pair(392, 109));
    config._adaptiveBannerHeightPercent = -1;
    EXPECT_EQ(getSize(), std::pair(392, 1));
    Screen::Get().safeArea = {110, 0, 970, 2400};
    EXPECT_EQ(getSize().first, 312) << "as far from the other edge as from the notch";
    Screen::Get() = before;
}

TEST_F(NetworksTest, ABannerIsSeenOnlyWhileItIsWanted) {
    auto& config = DataAsset::Make<MediationAdsConfig>();
    MediationBannerAd banner(mediation, config);
    EXPECT_FALSE(banner.Show());
    EXPECT_TRUE(world.TakeLog("Banner ad not yet ready!"));
    const Task<AdLoadState> load = banner.RequestAsync({});
    const Task<AdLoadState> second = banner.RequestAsync({});
    EXPECT_TRUE(second.GetError());
    std::thread([&] { mediation.banner->OnAdLoaded(""); }).join();
    EXPECT_EQ(banner.GetLoadState(), AdLoadState::Loading) << "what other threads say waits for its turn";
    world.StepFrames(4);
    EXPECT_EQ(load.GetResult(), AdLoadState::Loaded);
    EXPECT_EQ(mediation.banner->hides, 1) << "the SDK may have shown the first one by itself";
    EXPECT_TRUE(banner.Show());
    banner.SetEnabled(false);
    EXPECT_FALSE(banner.IsVisible() || mediation.banner->isSeen);

    banner.SetEnabled(true);
    CancellationSource source;
    const Task<AdLoadState> cancelled = banner.RequestAsync(source.GetToken());
    source.Cancel();
    world.StepFrames(2);
    EXPECT_EQ(cancelled.GetStatus(), TaskStatus::Cancelled);
    EXPECT_EQ(banner.GetLoadState(), AdLoadState::LoadCanceled);
}

TEST_F(NetworksTest, APictureThatDoesNotOpenIsReplaced) {
    MediationInterstitialAd ad(mediation, "");
    CountingPicture& sdk = *mediation.interstitial;
    EXPECT_FALSE(ad.IsEnabled());
    ad.SetEnabled(true);
    ad.RequestAsync({});
    sdk.FinishLoad();
    world.StepFrames(2);
    const Task<bool> failed = ad.ShowAsync();
    sdk.OnAdDisplayFailed("");
    world.StepFrames(2);
    EXPECT_FALSE(failed.GetResult());
    EXPECT_FALSE(ad.CanBeDisplayed()) << "others get their turn";
    ad.RequestAsync({});
    EXPECT_TRUE(ad.CanBeDisplayed()) << "the SDK has one already";

    const Task<bool> seen = ad.ShowAsync();
    sdk.OnAdDisplayed("");
    world.Run(30);
    EXPECT_FALSE(seen.IsDone());
    EXPECT_TRUE(ad.ShowAsync().GetError());
    sdk.OnAdClosed("");
    world.StepFrames(2);
    EXPECT_TRUE(seen.GetResult());
    EXPECT_EQ(sdk.loads, 2);

    const Task<bool> silent = ad.ShowAsync();
    world.Run(9);
    EXPECT_FALSE(silent.IsDone());
    world.Run(2);
    ASSERT_TRUE(silent.IsDone()) << "the game must not stay silent";
    EXPECT_FALSE(silent.GetResult());
    EXPECT_FALSE(ad.CanBeDisplayed());
}

TEST_F(NetworksTest, ARewardMayComeALittleLate) {
    MediationRewardedAd ad(mediation, "");
    CountingPicture& sdk = *mediation.rewarded;
    for (const auto& [seconds, isRewarded] : {std::pair(2.f, true), std::pair(4.f, false), std::pair(0.f, true)}) {
        SCOPED_TRACE(seconds);
        sdk.FinishLoad();
        world.StepFrames(2);
        const Task<bool> task = ad.ShowAsync();
        sdk.OnAdDisplayed("");
        world.StepFrames(2);
        sdk.OnAdClosed("");
        if (seconds > 0) world.Run(seconds);
        sdk.OnAdRewarded("");
        world.Run(4);
        ASSERT_TRUE(task.IsDone());
        EXPECT_EQ(task.GetResult(), isRewarded);
    }
}

TEST_F(NetworksTest, TheNetworksBehindItHearWhomTheAdvertisementsAreFor) {
    auto& config = DataAsset::Make<MediationAdsConfig>(MediationAdsConfig::ResourcesConfigName);
    config._androidKey = "town";
    config._enableInterstitial = config._enableRewarded = false;
    config._mediationNetworks = {{"one", {{"", "child=", ""}, {"", "age=", "false"}}}};
    Resources::Get().Add(config);
    AdSdks::Set(&mediation, nullptr, nullptr);
    AdSystem& ads = AdSystem::GetInstance();
    ads.Initialize();
    world.Run(10);
    EXPECT_EQ(mediation.metaData, (std::vector<std::string>{"child=true", "age=false"}));
    EXPECT_EQ(mediation.appKey, "town");
    EXPECT_TRUE(ads.Get<IAd>().empty());
    mediation.OnInitSuccess();
    world.Run(0.3f);
    EXPECT_EQ(ads.Get<IAd>().size(), 1u);
    EXPECT_EQ(mediation.banner->loads, 1);
}

TEST_F(NetworksTest, ANetworkThatNeverStartsIsMissed) {
    Resources::Get().Add(DataAsset::Make<MediationAdsConfig>(MediationAdsConfig::ResourcesConfigName));
    AdSdks::Set(&mediation, nullptr, nullptr);
    AdSystem::GetInstance().Initialize();
    world.Run(1);
    mediation.OnInitFailed("closed", 7);
    world.Run(170);
    EXPECT_FALSE(world.TakeLog("Failed to initialize mediation"));
    world.Run(12);
    EXPECT_TRUE(world.TakeLog("timed out after 3 minutes"));
    EXPECT_TRUE(world.TakeLog("Failed to initialize mediation"));
}

// The other two -------------------------------------------------------------------------------------------------------

TEST_F(NetworksTest, AShowingEndsAlsoWhenTheNextPictureIsThereAtOnce) {
    using Notice = IKidsNetworkSdk::Notice;
    KidsNetworkInterstitialAd ad(kids);
    const auto show = [&](std::initializer_list<Notice> notices) {
        kids.OnInterstitial(Notice::Loaded, "");
        world.StepFrames(2);
        const Task<bool> task = ad.ShowAsync();
        for (const Notice notice : notices) kids.OnInterstitial(notice, "");
        world.StepFrames(2);
        return task;
    };
    EXPECT_TRUE(show({Notice::Shown, Notice::Closed, Notice::Loaded}).GetResult());
    EXPECT_TRUE(ad.CanBeDisplayed());
    EXPECT_FALSE(show({Notice::FailedToShow}).GetResult());

    KidsNetworkRewardedAd rewarded(kids);
    for (const bool isRewarded : {true, false}) {
        kids.OnRewarded(Notice::Loaded, "");
        world.StepFrames(2);
        const Task<bool> task = rewarded.ShowAsync();
        kids.OnRewarded(Notice::Shown, "");
        world.StepFrames(2);
        if (isRewarded) kids.OnRewarded(Notice::RewardReceived, "");
        kids.OnRewarded(Notice::Closed, "");
        world.StepFrames(2);
        EXPECT_EQ(task.GetResult(), isRewarded);
    }
}

TEST_F(NetworksTest, OldSystemsDoWithoutTheKidSafeNetwork) {
    const KidSafeAdSystemInstaller installer;
    EXPECT_TRUE(installer.ShouldUse());
    device.platform = Platform::Android;
    device.apiLevel = 25;
    EXPECT_FALSE(installer.ShouldUse());
    device.apiLevel = 26;
    EXPECT_TRUE(installer.ShouldUse());
}

TEST_F(NetworksTest, AnAdvertisementHearsOnlyOfItsOwnPlace) {
    const KidSafeRewardedAdsConfig config{._parentalGate = true};
    KidSafeRewardedAd video(kidSafe, 7, config);
    EXPECT_TRUE(kidSafe.videos.isInProduction && kidSafe.videos.hasParentalGate && kidSafe.videos.isInTestMode);
    const auto tell = [&](int place, int event) {
        kidSafe.videos.callback(place, event);
        world.StepFrames(2);
    };
    tell(8, IKidSafeSdk::Loaded);
    EXPECT_EQ(video.GetLoadState(), AdLoadState::None);
    for (const bool toTheEnd : {true, false}) {
        tell(7, IKidSafeSdk::Loaded);
        const Task<bool> task = video.ShowAsync();
        EXPECT_FALSE(video.CanBeDisplayed()) << "a second time";
        tell(7, IKidSafeSdk::Shown);
        if (toTheEnd) tell(7, IKidSafeSdk::Ended);
        tell(7, IKidSafeSdk::Closed);
        EXPECT_EQ(task.GetResult(), toTheEnd);
        EXPECT_EQ(video.GetLoadState(), AdLoadState::None);
    }
    tell(7, 11);
    EXPECT_TRUE(world.TakeLog("Value unhandled 11"));

    kidSafe.isAvailable = true;
    KidSafeInterstitialAd picture(kidSafe, 9, {});
    picture.RequestAsync({});
    EXPECT_TRUE(picture.CanBeDisplayed());
    EXPECT_EQ(kidSafe.loads, 0);

    KidSafeBannerAdsConfig banner;
    banner._size = static_cast<KidSafeBannerSize>(4);
    EXPECT_THROW(KidSafeBannerAd(kidSafe, 1, banner), std::out_of_range);
}

TEST_F(NetworksTest, ATableForAllSwitchesOffAndNeverOn) {
    struct Installer : IInitializeAdSystem {
        IKidsNetworkSdk* sdk;
        Task<AdList> InitializeAsync(CancellationToken) override {
            co_return AdList{std::make_shared<KidsNetworkInterstitialAd>(*sdk)};
        }
    };
    const auto make = [this] {
        auto installer = std::make_unique<Installer>();
        installer->sdk = &kids;
        return installer;
    };
    AdSystem::initializers = {{"", "a", make}, {"", "b", make}};
    AdSystem& ads = AdSystem::GetInstance();
    ads.Initialize();
    world.StepFrames(3);
    const auto all = ads.Get<IAd>();
    ASSERT_EQ(all.size(), 2u);
    AdNetworks{{{4, "a", true}, {2, "b", false}}}.ApplyTo(ads);
    EXPECT_EQ(ads.GetPriority(all[0]), 4);
    EXPECT_TRUE(all[0]->IsEnabled() && !all[1]->IsEnabled());
    AdNetworks{{{4, "a", true}, {2, "b", true}}}.ApplyTo(ads);
    EXPECT_FALSE(all[1]->IsEnabled());
}
