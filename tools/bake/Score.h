#pragma once

#include <nlohmann/json_fwd.hpp>

#include "Mix.h"

namespace Bake {

/// Plays a piece of music: its voices by themselves, each brought to its level against the tune, then together.
Mix PlayScore(const nlohmann::json& piece, int sampleRate);

}  // namespace Bake
