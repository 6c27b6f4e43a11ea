#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Framework::Custom {

/// What the town uses of the mediation network's SDK. All that it tells may come on any thread.
class IMediationSdk {
public:
    virtual ~IMediationSdk() = default;

    /// One advertisement, which is loaded anew for each showing.
    class Ad {
    public:
        virtual ~Ad() = default;
        virtual void Load() = 0;
        virtual void Show() = 0;
        /// Carries what the SDK has to say about the advertisement or the error.
        using Callback = std::function<void(const std::string& text)>;
        // Each load ends with one of the first two, each showing with one of the last two.
        Callback OnAdLoaded, OnAdLoadFailed, OnAdDisplayed, OnAdRewarded, OnAdDisplayFailed, OnAdClosed;
    };
    class Banner : public Ad {
    public:
        virtual void Hide() = 0;
    };
    class FullScreen : public Ad {
    public:
        virtual bool IsAdReady() const = 0;
    };

    struct BannerSize {
        enum Preset { Custom, Standard, Large, MediumRectangle } preset = Standard;
        /// In points, for a custom one.
        int width = 0, height = 0;
    };
    enum class BannerPosition { TopLeft, TopCenter, TopRight };
    struct BannerConfiguration {
        BannerSize size;
        BannerPosition position = BannerPosition::TopCenter;
        bool isShownOnLoad = false;
    };

    virtual std::unique_ptr<Banner> CreateBanner(const std::string& adUnit, const BannerConfiguration& setup) = 0;
    virtual std::unique_ptr<FullScreen> CreateInterstitial(const std::string& adUnit) = 0;
    virtual std::unique_ptr<FullScreen> CreateRewarded(const std::string& adUnit) = 0;

    /// For the networks behind this one.
    virtual void SetMetaData(const std::string& key, const std::string& value) = 0;
    /// One of the two callbacks follows.
    virtual void Initialize(const std::string& appKey) = 0;
    std::function<void()> OnInitSuccess;
    std::function<void(const std::string& text, int code)> OnInitFailed;
    /// It has succeeded once. That counts until the program ends.
    bool isInitialized = false;

    /// The SDK's own screen for developers.
    virtual void LaunchTestSuite() = 0;
};

}  // namespace Framework::Custom
