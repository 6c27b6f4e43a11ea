#include "framework/managers/PlayCounters.h"

#include "engine/device/Device.h"

namespace Framework::Core::Managers {

void PlayCounters::HandleAwake(ManagerRunner& runner) {
    ManagerBase::HandleAwake(runner);
    if (!Device::Exists()) return;
    const Preferences& kept = Device::Get().GetPreferences();
    _hearts = kept.GetInt("heartCurrency");
    _stars = kept.GetInt("starCurrency");
    _fuel = kept.GetInt("fuelCurrency");
    _diamonds = kept.GetInt("diamondCurrency");
}

void PlayCounters::SaveFreemiumFeatureJson() {
    if (!Device::Exists()) return;
    Preferences& kept = Device::Get().GetPreferences();
    kept.SetInt("heartCurrency", _hearts);
    kept.SetInt("starCurrency", _stars);
    kept.SetInt("fuelCurrency", _fuel);
    kept.SetInt("diamondCurrency", _diamonds);
}

}  // namespace Framework::Core::Managers
