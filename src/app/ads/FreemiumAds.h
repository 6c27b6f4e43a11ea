#pragma once

#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Framework {

/// What the game knows of advertising: whether a banner covers the upper edge of the screen. Without anyone who brings
/// banners there is none.
class FreemiumAds {
public:
    static inline Event<bool> BannerVisibilityChanged;

    static bool IsBannerVisible() { return _isBannerVisible; }
    /// For those who bring banners. Only a change is told.
    static void SetBannerVisible(bool visible) {
        if (std::exchange(_isBannerVisible, visible) != visible) BannerVisibilityChanged(visible);
    }

private:
    static inline bool _isBannerVisible = false;
};

}  // namespace Framework
