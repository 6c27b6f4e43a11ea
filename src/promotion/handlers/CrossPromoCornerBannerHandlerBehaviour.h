#pragma once

#include "promotion/CornerBanner.h"
#include "promotion/VariantLoader.h"
#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"

namespace Services {

/// Brings in the postcard in the corner. Whoever wants that hidden gets it hidden.
class CrossPromoCornerBannerHandlerBehaviour : public CrossPromoFeatureHandlerBehaviour {
public:
    /// Its looks, and the configuration's property with the name of the one that is shown.
    Ref<PrefabVariantsScriptable> _prefabVariants;
    std::string _cornerVariantPropertyKey = "corner_variant";

    void OnDestroy() override {
        _loader.reset();
        CrossPromoFeatureHandlerBehaviour::OnDestroy();
    }

protected:
    std::shared_ptr<BannerSystemBase> CreateSystem(const CrossPromoServices& services) override {
        auto system = std::make_shared<BannerSystem<CornerBanner>>(services, _prefabVariants->GetDefaultCornerBanner());
        _loader = std::make_unique<VariantLoader>(system, _prefabVariants, _cornerVariantPropertyKey);
        return system;
    }
    std::optional<bool> HandleFeatureVisibility(uint32_t showCount, uint32_t hideCount) const override {
        return showCount > 0 && hideCount == 0;
    }

private:
    std::unique_ptr<VariantLoader> _loader;
};

}  // namespace Services
