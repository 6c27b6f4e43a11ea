#include "promotion/BaseBanner.h"

#include "framework/core/Debug.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {

void BaseBanner::SetCanShow(bool canShow) {
    if (std::exchange(_canShow, canShow) == canShow || !_loaded) return;
    canShow ? Activate() : Deactivate();
}

void BaseBanner::OnEnable() {
    if (!_loaded || !_canShow) return;
    Debug::LogInfo("enabled", this);
    Activate();
}
void BaseBanner::OnDisable() {
    if (!_loaded || !_canShow) return;
    Debug::LogInfo("disabled", this);
    Deactivate();
}

void BaseBanner::UseShownGames() {
    if (_loaded && _canShow) Deactivate();
    _loaded = true;
    if (_canShow && IsActiveAndEnabled()) Activate();
}

void BaseBanner::DispatchImpressionGameEvent(const GameInfo& game, const Customizer& customizer) {
    if (Events)
        Events->ListenImpression(game, customizer);
    else
        Debug::LogError("Null Events", this);
}

}  // namespace Services
