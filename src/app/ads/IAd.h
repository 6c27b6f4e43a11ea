#pragma once

#include <string>

#include "engine/core/Task.h"
#include "framework/Namespaces.h"

namespace Framework {

enum class AdLoadState { None = 0, Loading = 1, Loaded = 2, FailedToLoad = 3, LoadCanceled = 4 };

/// An advertisement of one network: there is one for each format, and it is loaded anew for each showing.
class IAd {
public:
    virtual ~IAd() = default;

    Event<bool> EnabledStateChanged;
    Event<AdLoadState> LoadStateChanged;
    /// Whose it is. `AdSystem` writes it here.
    std::string NetworkName;

    /// One that is switched off is neither loaded nor shown.
    virtual bool IsEnabled() const = 0;
    virtual void SetEnabled(bool enabled) = 0;
    virtual AdLoadState GetLoadState() const = 0;
    /// Loads it. The answer is how that ended.
    virtual Task<AdLoadState> RequestAsync(CancellationToken token) = 0;
    /// Right now.
    virtual bool CanBeDisplayed() const = 0;
    /// What the log calls it.
    virtual std::string ToText() const = 0;
};

class IBannerAd : public virtual IAd {
public:
    Event<IBannerAd*, bool> VisibleStateChanged;

    /// Answers whether it is shown now.
    virtual bool Show() = 0;
    virtual void Hide() = 0;
    virtual bool IsVisible() const = 0;
};

/// Fills the screen. The answer says whether it was seen to its end.
class IInterstitialAd : public virtual IAd {
public:
    virtual Task<bool> ShowAsync() = 0;
};

/// Fills the screen. The answer says whether the reward was earned.
class IRewardedAd : public virtual IAd {
public:
    virtual Task<bool> ShowAsync() = 0;
};

}  // namespace Framework
