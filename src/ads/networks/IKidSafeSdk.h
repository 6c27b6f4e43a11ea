#pragma once

#include <functional>
#include <memory>

#include "engine/math/Vector.h"

namespace Framework::Custom {

/// What the town uses of the kid-safe network's SDK. It knows advertisements by the number of their placement.
class IKidSafeSdk {
public:
    enum Event {
        Loaded = 0,
        Empty = 1,
        FailedToLoad = 2,
        AlreadyLoaded = 3,
        Shown = 4,
        FailedToShow = 5,
        Clicked = 6,
        Ended = 7,
        Closed = 8,
        Paused = 9,
        Playing = 10
    };
    /// On any thread. Later versions of the SDK may tell of more.
    using Callback = std::function<void(int placementId, int event)>;

    struct Settings {
        bool isInProduction = false, isInTestMode = false;
        /// Otherwise as the SDK likes.
        bool hasParentalGate = false;
        Callback callback;
    };
    struct BannerSettings : Settings {
        bool isAtTop = true;
        /// In points.
        Engine::Vector2Int size{300, 50};
    };
    enum class Orientation { Any, Portrait, Landscape };
    struct InterstitialSettings : Settings {
        bool hasBackButton = false;
        Orientation orientation = Orientation::Any;
    };
    struct VideoSettings : Settings {
        bool hasBackButton = false;
        /// It asks whether to give the reward up.
        bool hasCloseButtonWithWarning = false;
        bool closesAtEnd = false, hasCloseButtonAtOnce = false;
    };

    class Banner {
    public:
        virtual ~Banner() = default;
        BannerSettings settings;
        virtual void Load(int placementId) = 0;
        virtual void Play() = 0;
        virtual void Close() = 0;
    };

    virtual ~IKidSafeSdk() = default;
    virtual void Initialize(bool isTalkative) = 0;

    virtual std::unique_ptr<Banner> CreateBanner() = 0;

    InterstitialSettings interstitials;
    virtual bool IsInterstitialAvailable(int placementId) const = 0;
    virtual void LoadInterstitial(int placementId) = 0;
    virtual void PlayInterstitial(int placementId) = 0;

    VideoSettings videos;
    virtual void LoadVideo(int placementId) = 0;
    virtual void PlayVideo(int placementId) = 0;
};

}  // namespace Framework::Custom
