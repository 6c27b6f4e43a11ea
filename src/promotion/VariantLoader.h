#pragma once

#include "promotion/BannerSystem.h"
#include "promotion/PrefabVariantsScriptable.h"

namespace Services {

/// Gives a banner the look that the configuration names, as soon as that is there. Unknown names change nothing.
class VariantLoader {
public:
    /// The key is that of the property with the look's name.
    VariantLoader(std::shared_ptr<BannerSystemBase> system, Ref<PrefabVariantsScriptable> list, std::string variantKey);
    VariantLoader(const VariantLoader&) = delete;
    VariantLoader& operator=(const VariantLoader&) = delete;
    /// With the banner.
    void Dispose();

private:
    void Apply(const ConfigurationPointer& configuration);

    std::shared_ptr<BannerSystemBase> _system;
    Ref<PrefabVariantsScriptable> _list;
    std::string VariantKey;
    Subscription _listening;
};

}  // namespace Services
