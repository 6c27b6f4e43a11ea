#pragma once

#include "promotion/BannerSystem.h"
#include "promotion/banners/VerticalBanner.h"
#include "promotion/screens/PromotionScreenSystem.h"

namespace Services {

/// The panel of towns, with the book that its tile on top opens.
class VerticalBannerSystem : public BannerSystem<VerticalBanner> {
public:
    VerticalBannerSystem(CrossPromoServices services, std::shared_ptr<PromotionScreenSystemBase> promotionScreenSystem,
                         Ref<PrefabProvider> prefabProvider)
        : BannerSystem(std::move(services), prefabProvider), _promotionScreenSystem(std::move(promotionScreenSystem)) {}

protected:
    void InstanceCreated(VerticalBanner& banner) override {
        banner.ClickedOnWebViewElement.Add(&banner, [screen = _promotionScreenSystem] { screen->ShowAsync(); });
    }

private:
    std::shared_ptr<PromotionScreenSystemBase> _promotionScreenSystem;
};

}  // namespace Services
