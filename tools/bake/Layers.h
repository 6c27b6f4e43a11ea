#pragma once

#include <nlohmann/json_fwd.hpp>

#include "Mix.h"

namespace Bake {

/// Mixes a sound from its layers: waves, notes of an instrument, and speech. `seed` decides all that is left to chance.
Mix MixLayers(const nlohmann::json& description, unsigned seed, int sampleRate);

}  // namespace Bake
