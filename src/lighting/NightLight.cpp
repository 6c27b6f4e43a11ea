#include "lighting/NightLight.h"

#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

void NightLight::OnLightChange(Color) {
    float share = GetManager()->GetCurrentPercent();
    if (isSeenByDay) share = 1 - share;
    if (isBehindClouds) share *= 1 - GetManager()->GetWeatherShare();
    FlatLightReceiver::OnLightChange(Color::white.WithAlpha(share));
}

}  // namespace Framework::Core::FlatLight
