#pragma once

#include "app/services/Handles.h"
#include "promotion/BannerSystem.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {

/// Base of what brings one kind of banner into the game. The banner is shown while anybody asks for that by the one
/// counter, and hidden while others ask for that by the other one. It goes with this component, and so does what it has
/// opened.
class CrossPromoFeatureHandlerBehaviour : public Behaviour {
public:
    Ref<ScriptableHandle> _hideHandle, _showHandle;
    Ref<CrossPromoCoreBehaviour> _coreBehaviour;
    Ref<ScriptableCrossPromoEvents> _coreEvents;

    /// None where the scene has no files from a server.
    const std::shared_ptr<BannerSystemBase>& GetSystem() const { return _system; }

    void OnCreate() override;
    /// Derived classes that override it call it.
    void OnDestroy() override;

protected:
    virtual std::shared_ptr<BannerSystemBase> CreateSystem(const CrossPromoServices& services) = 0;
    /// Whether the banner is shown now; it stays as it is where there is no answer. One who wants it hidden isn't
    /// enough to hide a banner that is shown, nor does it let one appear.
    virtual std::optional<bool> HandleFeatureVisibility(uint32_t showCount, uint32_t hideCount) const;

private:
    void CountChanged();

    std::shared_ptr<BannerSystemBase> _system;
};

}  // namespace Services
