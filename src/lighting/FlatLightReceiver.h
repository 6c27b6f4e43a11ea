#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "lighting/FlatLightColor.h"

namespace Framework::Core::FlatLight {

/// Lights the pictures of a thing, a person, a piece of furniture or a whole scenery.
class FlatLightReceiver : public FlatLightColor<SpriteRenderer> {};

}  // namespace Framework::Core::FlatLight
