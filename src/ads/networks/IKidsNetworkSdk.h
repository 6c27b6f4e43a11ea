#pragma once

#include <functional>
#include <string>

namespace Engine {
class GameObject;
}

namespace Framework::Custom {

/// What the town uses of the kids' network's SDK. It has one advertisement of each format.
class IKidsNetworkSdk {
public:
    enum class BannerPosition {
        TopCenter = 0,
        BottomCenter = 1,
        TopLeft = 2,
        TopRight = 3,
        BottomLeft = 4,
        BottomRight = 5
    };
    /// What became of an advertisement; only a rewarded one tells the last.
    enum class Notice { Loaded, Shown, Closed, FailedToLoad, FailedToShow, RewardReceived };
    /// On any thread, with a text of the network.
    using Callback = std::function<void(Notice notice, const std::string& text)>;

    virtual ~IKidsNetworkSdk() = default;

    virtual void Initialize(const std::string& developerId, const std::string& securityToken) = 0;
    virtual bool IsInitialized() const = 0;
    /// The SDK wants a component of its own in the scene.
    virtual void AddComponent(Engine::GameObject& object, const std::string& publisherId,
                              const std::string& securityToken) = 0;

    Callback OnBanner, OnInterstitial, OnRewarded;
    virtual void LoadBanner(bool isShownOnLoad, BannerPosition position) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void LoadInterstitial() = 0;
    virtual void ShowInterstitial() = 0;
    virtual void LoadRewarded() = 0;
    virtual void ShowRewarded() = 0;
};

}  // namespace Framework::Custom
