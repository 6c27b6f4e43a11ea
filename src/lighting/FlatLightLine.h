/*
 * Lights line renderers through the material tint of its template base.
 */
#pragma once

#include "engine/graphics/LineRenderer.h"
#include "lighting/FlatLightMaterial.h"

namespace Framework::Core::FlatLight {

class FlatLightLine : public FlatLightMaterial<LineRenderer> {};

}  // namespace Framework::Core::FlatLight
