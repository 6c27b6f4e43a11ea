#pragma once

#include "promotion/banners/HorizontalBanner.h"
#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"

namespace Services {

/// Brings in the wide banner.
class CrossPromoHorizontalBannerHandlerBehaviour : public CrossPromoFeatureHandlerBehaviour {
public:
    Ref<PrefabProvider> _prefabProvider;

protected:
    std::shared_ptr<BannerSystemBase> CreateSystem(const CrossPromoServices& services) override {
        return std::make_shared<BannerSystem<HorizontalBanner>>(services, _prefabProvider);
    }
};

}  // namespace Services
