#include "promotion/handlers/CrossPromoFeatureHandlerBehaviour.h"

#include "app/gate/CrossPromoHolder.h"
#include "framework/core/Debug.h"

namespace Services {

void CrossPromoFeatureHandlerBehaviour::OnCreate() {
    CrossPromoServices services;
    services.CrossPromoCore = _coreBehaviour;
    services.Events = _coreEvents;
    services.FileClientCore = World::Get().scenes.FindFirst<FileClientCore>();
    if (const auto* gate = Framework::Custom::CrossPromoHolder::GetInstance())
        services.ParentalViewSystem = gate->GetParentalViewSystem();
    if (!services.FileClientCore) {
        Debug::LogErrorFormat("{0} is null in {1}", "FileClientCore", GetType().name);
        return;
    }
    _system = CreateSystem(services);
    _showHandle->GetCounter().CountChanged.Add(this, &CrossPromoFeatureHandlerBehaviour::CountChanged);
    _hideHandle->GetCounter().CountChanged.Add(this, &CrossPromoFeatureHandlerBehaviour::CountChanged);
    CountChanged();
}

void CrossPromoFeatureHandlerBehaviour::OnDestroy() {
    if (_system) _system->Dispose();
}

void CrossPromoFeatureHandlerBehaviour::CountChanged() {
    const std::optional<bool> isShown =
        HandleFeatureVisibility(_showHandle->GetCounter().GetRefCount(), _hideHandle->GetCounter().GetRefCount());
    if (isShown) _system->SetShow(*isShown);
}

std::optional<bool> CrossPromoFeatureHandlerBehaviour::HandleFeatureVisibility(uint32_t showCount,
                                                                               uint32_t hideCount) const {
    if (showCount > 0 && hideCount == 1) return std::nullopt;
    return showCount > 0 && hideCount == 0;
}

}  // namespace Services
