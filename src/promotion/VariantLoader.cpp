#include "promotion/VariantLoader.h"

#include "promotion/CrossPromoCoreBehaviour.h"

namespace Services {

VariantLoader::VariantLoader(std::shared_ptr<BannerSystemBase> system, Ref<PrefabVariantsScriptable> list,
                             std::string variantKey)
    : _system(std::move(system)), _list(list), VariantKey(std::move(variantKey)) {
    CrossPromoCoreBehaviour& core = *_system->GetServices().CrossPromoCore;
    _listening = core.ConfigurationChanged.Add([this](ConfigurationPointer configuration) { Apply(configuration); });
    Apply(core.GetConfiguration());
}

void VariantLoader::Dispose() {
    _listening.End();
    _system->Dispose();
}

void VariantLoader::Apply(const ConfigurationPointer& configuration) {
    const auto* variant = configuration ? TryGetProperty<StringDynamicProperty>(*configuration, VariantKey) : nullptr;
    PrefabProvider* provider = variant && _list ? _list->TryGetVariant(variant->Value) : nullptr;
    if (provider) _system->SetProvider(provider);
}

}  // namespace Services
