/*
 * Plays all three advertisement networks within the program, so that loading and showing can be
 * tried without a server. The banner and full-screen objects made here keep a reference to the one
 * `HomeAdNetworks` and hand their work back to it. What a network would tell passes through
 * `Answer`, which delays it, drops it or moves it to a worker thread. Full-screen pictures of each
 * network meet in `ShowPicture`, and banners in `ShowBannerPicture`, which share a single banner
 * object. Each network only translates its own callbacks and events into these common steps.
 */
#include "ads/HomeAdNetworks.h"

#include "ads/Advertisement.h"
#include "ads/networks/AdSdks.h"
#include "app/ads/AdSystemUtils.h"
#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/core/MainThread.h"
#include "engine/core/WorkerPool.h"
#include "engine/ui/Canvas.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

using KidsNotice = IKidsNetworkSdk::Notice;

/// Pixels for so many points.
Vector2 ToPixels(int width, int height) {
    return {static_cast<float>(AdSystemUtils::GetPixelsHeight(width)),
            static_cast<float>(AdSystemUtils::GetPixelsHeight(height))};
}

// A custom banner brings its own width and height; a preset without a case of its own gets 320 by
// 50 points.
Vector2 FindSize(const IMediationSdk::BannerSize& size) {
    switch (size.preset) {
        case IMediationSdk::BannerSize::Custom:
            return ToPixels(size.width, size.height);
        case IMediationSdk::BannerSize::Large:
            return ToPixels(320, 90);
        case IMediationSdk::BannerSize::MediumRectangle:
            return ToPixels(300, 250);
        default:
            return ToPixels(320, 50);
    }
}

/// An advertisement stays while scenes change.
GameObject* MakeAdvertisement(const char* name) {
    // Null when there is no such template. Both callers check for that before they touch the
    // picture.
    const auto* original = Resources::Get().Load<GameObject>(name);
    if (!original) return nullptr;
    GameObject& picture = Copy(*original);
    World::Get().scenes.Keep(picture);
    return &picture;
}

class HomeMediationBanner : public IMediationSdk::Banner {
public:
    HomeMediationBanner(HomeAdNetworks& networks, Vector2 size) : _networks(networks), _size(size) {}
    void Load() override {
        // The outcome and the callback are copied at the time of the call, so a later change of
        // `failsToLoad` doesn't alter an answer that is already on its way, and the answer doesn't
        // need this banner any more.
        _networks.Answer([answer = _networks.failsToLoad ? OnAdLoadFailed : OnAdLoaded] { answer("at home"); });
    }
    void Show() override { _networks.ShowBannerPicture(_size); }
    void Hide() override { _networks.HideBannerPicture(); }

private:
    HomeAdNetworks& _networks;
    const Vector2 _size;
};

class HomeMediationPicture : public IMediationSdk::FullScreen {
public:
    explicit HomeMediationPicture(HomeAdNetworks& networks) : _networks(networks) {}
    bool IsAdReady() const override { return *_isReady; }
    void Load() override {
        // The answer shares the flag instead of pointing to this object, because the picture may
        // be gone before the delay is over. The flag is atomic since the answer may run on a
        // worker thread. It is set before the callback, so a listener that asks `IsAdReady` at
        // once gets the new value.
        _networks.Answer([answer = _networks.failsToLoad ? OnAdLoadFailed : OnAdLoaded, ready = _isReady,
                          isLoaded = !_networks.failsToLoad] {
            *ready = isLoaded;
            answer("at home");
        });
    }
    void Show() override {
        *_isReady = false;
        // Copies each callback as it is now and skips an empty one. The wrapper itself is never
        // empty, so `ShowPicture` also sends a reward for an interstitial, which reaches nobody
        // unless `OnAdRewarded` is set.
        const auto tell = [](const Callback& callback) {
            return [callback] {
                if (callback) callback("at home");
            };
        };
        _networks.ShowPicture({tell(OnAdDisplayed), tell(OnAdDisplayFailed), tell(OnAdRewarded), tell(OnAdClosed)});
    }

private:
    HomeAdNetworks& _networks;
    std::shared_ptr<std::atomic<bool>> _isReady = std::make_shared<std::atomic<bool>>(false);
};

class HomeKidSafeBanner : public IKidSafeSdk::Banner {
public:
    explicit HomeKidSafeBanner(HomeAdNetworks& networks) : _networks(networks) {}
    void Load(int placementId) override { _networks.LoadSafely(settings.callback, placementId); }
    // The size is read only now, so settings may still change between loading and playing. The
    // default of 300 by 50 points is turned into pixels here.
    void Play() override { _networks.ShowBannerPicture(ToPixels(settings.size.x, settings.size.y)); }
    void Close() override { _networks.HideBannerPicture(); }

private:
    HomeAdNetworks& _networks;
};

}  // namespace

// Each word switches one thing on and none off, so calls add up: "late" and then "failing" gives
// failed loads after 8 seconds. An empty word changes nothing and counts as known.
bool HomeAdNetworks::Behave(const std::string& how) {
    if (how == "late")
        delay = 8;
    else if (how == "failing")
        failsToLoad = true;
    else if (how == "unseen")
        failsToShow = true;
    else if (how == "silent")
        isSilent = true;
    else if (how == "threads")
        answersOnOtherThreads = true;
    else
        return how.empty();
    return true;
}

void HomeAdNetworks::Enter() { AdSdks::Set(this, this, this); }
HomeAdNetworks::~HomeAdNetworks() {
    // Takes the networks out only while this object is still the one in use; if others have been
    // set since, they stay.
    if (AdSdks::mediation == this) AdSdks::Set(nullptr, nullptr, nullptr);
}

// What all networks have in common ------------------------------------------------------------------------------------

void HomeAdNetworks::Answer(std::function<void()> answer) {
    if (isSilent) return;
    // Delay and thread are fixed when the answer is asked for. The wait comes first in either
    // case, and only then does the answer go to a worker.
    MainThread::RunLater(delay, [answer = std::move(answer), isElsewhere = answersOnOtherThreads] {
        if (isElsewhere)
            WorkerPool::Run(answer);
        else
            answer();
    });
}

// Exactly one of two courses is reported: `failed` alone, or `opened` and, after the cross is
// touched, perhaps `rewarded` and then `closed`. When silent, it reports nothing and makes no
// picture.
void HomeAdNetworks::ShowPicture(Showing showing) {
    if (failsToShow) return Answer(showing.failed);
    if (isSilent) return;
    GameObject* picture = MakeAdvertisement("advertisement");
    if (!picture) return Answer(showing.failed);
    Answer(showing.opened);
    auto& advertisement = *picture->GetComponent<Advertisement>();
    advertisement.OnClosed.Add(&advertisement, [this, showing] {
        // The reward is asked for ahead of the closing. A kids' interstitial leaves `rewarded`
        // empty and so gets none, whatever `givesRewards` says.
        if (givesRewards && showing.rewarded) Answer(showing.rewarded);
        Answer(showing.closed);
    });
}

void HomeAdNetworks::ShowBannerPicture(Vector2 size) {
    // The old banner goes first, as `_banner` remembers only one and the former would otherwise
    // stay on the screen.
    HideBannerPicture();
    _banner = MakeAdvertisement("advertisement-banner");
    if (!_banner) return;
    auto& picture = *_banner->GetComponent<Advertisement>()->picture->GetComponent<RectTransform>();
    const float unit = _banner->GetComponent<Canvas>()->GetScaleFactor();
    // The smaller ratio makes the picture fit both ways, and dividing by the canvas factor turns
    // pixels into canvas units. For 640 by 180 pixels, a picture of 320 by 50 and a factor of 2,
    // that is min(2, 3.6) / 2 = 1, which fills the width.
    const float scale = std::min(size.x / picture.GetWidth(), size.y / picture.GetHeight()) / unit;
    picture.SetLocalScale({scale, scale, 1});
}

void HomeAdNetworks::HideBannerPicture() {
    if (_banner) Object::Destroy(_banner.Get());
    // Forgetting the banner makes a second call do nothing.
    _banner = nullptr;
}

// The mediation network -----------------------------------------------------------------------------------------------

std::unique_ptr<IMediationSdk::Banner> HomeAdNetworks::CreateBanner(const std::string&,
                                                                    const BannerConfiguration& setup) {
    return std::make_unique<HomeMediationBanner>(*this, FindSize(setup.size));
}
std::unique_ptr<IMediationSdk::FullScreen> HomeAdNetworks::CreateInterstitial(const std::string&) {
    return std::make_unique<HomeMediationPicture>(*this);
}
std::unique_ptr<IMediationSdk::FullScreen> HomeAdNetworks::CreateRewarded(const std::string&) {
    return std::make_unique<HomeMediationPicture>(*this);
}
// Succeeds even when loads are set to fail; only silence keeps this answer back.
void HomeAdNetworks::Initialize(const std::string&) { Answer(OnInitSuccess); }
void HomeAdNetworks::LaunchTestSuite() { Debug::LogInfo("The mediation network at home has no test suite"); }

// The kids' network ---------------------------------------------------------------------------------------------------

void HomeAdNetworks::Initialize(const std::string&, const std::string&) { _isKidsNetworkReady = !isSilent; }

void HomeAdNetworks::LoadBanner(bool, IKidsNetworkSdk::BannerPosition) { LoadForKids(OnBanner); }
void HomeAdNetworks::ShowBanner() { ShowBannerPicture(ToPixels(320, 50)); }

void HomeAdNetworks::LoadForKids(const IKidsNetworkSdk::Callback& callback) {
    // Callback and notice are copied, since the answer runs long after this call has returned.
    Answer([callback, notice = failsToLoad ? KidsNotice::FailedToLoad : KidsNotice::Loaded] {
        callback(notice, "at home");
    });
}

void HomeAdNetworks::ShowForKids(const IKidsNetworkSdk::Callback& callback, bool isRewarded) {
    // The outer function is used only during this call and may refer to its surroundings; the
    // inner ones outlive it and hold copies.
    const auto tell = [&](KidsNotice notice) { return [callback, notice] { callback(notice, "at home"); }; };
    ShowPicture({tell(KidsNotice::Shown), tell(KidsNotice::FailedToShow),
                 isRewarded ? tell(KidsNotice::RewardReceived) : std::function<void()>(), tell(KidsNotice::Closed)});
}

// The kid-safe network ------------------------------------------------------------------------------------------------

std::unique_ptr<IKidSafeSdk::Banner> HomeAdNetworks::CreateBanner() {
    return std::make_unique<HomeKidSafeBanner>(*this);
}

void HomeAdNetworks::LoadSafely(const IKidSafeSdk::Callback& callback, int placementId) {
    Answer([callback, placementId, event = failsToLoad ? IKidSafeSdk::FailedToLoad : IKidSafeSdk::Loaded] {
        callback(placementId, event);
    });
}

void HomeAdNetworks::PlaySafely(const IKidSafeSdk::Callback& callback, int placementId) {
    const auto tell = [&](IKidSafeSdk::Event event) {
        return [callback, placementId, event] { callback(placementId, event); };
    };
    // Interstitials and videos both come through here, so `Ended` stands in the place of the
    // reward for both, and is left out when `givesRewards` is off.
    ShowPicture({tell(IKidSafeSdk::Shown), tell(IKidSafeSdk::FailedToShow), tell(IKidSafeSdk::Ended),
                 tell(IKidSafeSdk::Closed)});
}

}  // namespace Framework::Custom
