#pragma once

#include "promotion/banners/VerticalBannerSystem.h"
#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"
#include "promotion/screens/PromotionScreen.h"

namespace Services {

/// Brings in the panel at the side, with the book about all towns.
class CrossPromoVerticalBannerHandlerBehaviour : public CrossPromoFeatureHandlerBehaviour {
public:
    Ref<PrefabProvider> _promotionScreenProvider, _panelProvider;

    void OnDestroy() override {
        CrossPromoFeatureHandlerBehaviour::OnDestroy();
        if (_promotionScreen) _promotionScreen->Dispose();
    }

protected:
    std::shared_ptr<BannerSystemBase> CreateSystem(const CrossPromoServices& services) override {
        _promotionScreen = std::make_shared<PromotionScreenSystem<PromotionScreen>>(services, _promotionScreenProvider);
        return std::make_shared<VerticalBannerSystem>(services, _promotionScreen, _panelProvider);
    }

private:
    std::shared_ptr<PromotionScreenSystemBase> _promotionScreen;
};

}  // namespace Services
