#include "lighting/NightLight.h"

namespace Framework::Core::FlatLight {

void NightLight::OnLightChange(Color) {
    FlatLightReceiver::OnLightChange(Color::white.WithAlpha(GetManager()->GetShare(day, night)));
}

}  // namespace Framework::Core::FlatLight
