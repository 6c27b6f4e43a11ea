#pragma once

#include "app/gate/PrefabProvider.h"

namespace Services {

using Framework::Custom::PrefabProvider;

/// Several looks of one view, by the names that settings from afar have for them.
class PrefabVariantsScriptable : public DataAsset {
public:
    struct RECORD ProviderVariant {
        std::string Variant;
        Ref<PrefabProvider> Provider;
    };
    /// The first one is shown unless settings say otherwise.
    std::vector<ProviderVariant> _items;

    /// None where there is no such look.
    PrefabProvider* TryGetVariant(std::string_view variant) const {
        for (const ProviderVariant& item : _items)
            if (item.Variant == variant) return item.Provider.Get();
        return nullptr;
    }
    PrefabProvider* GetDefaultCornerBanner() const { return _items.empty() ? nullptr : _items[0].Provider.Get(); }
};

}  // namespace Services
