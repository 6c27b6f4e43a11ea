/*
 * Passes on white instead of the light's colour, with the share for time and weather as its
 * opacity. A collider on the object is enabled only above a share of one half.
 */
#include "lighting/NightLight.h"

#include "engine/physics/Collider2D.h"
#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

void NightLight::OnLightChange(Color) {
    const float share = GetManager()->GetShare(day, night);
    FlatLightReceiver::OnLightChange(Color::white.WithAlpha(share));
    if (auto* touched = GetComponent<Collider2D>()) touched->SetEnabled(share > 0.5f);
}

}  // namespace Framework::Core::FlatLight
