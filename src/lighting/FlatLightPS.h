/*
 * Lights particle systems through the material tint of its template base.
 */
#pragma once

#include "engine/particles/ParticleSystem.h"
#include "lighting/FlatLightMaterial.h"

namespace Framework::Core::FlatLight {

class FlatLightPS : public FlatLightMaterial<ParticleSystem> {};

}  // namespace Framework::Core::FlatLight
