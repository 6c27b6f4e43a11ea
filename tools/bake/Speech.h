#pragma once

#include <string>

#include "Mix.h"

namespace Bake {

/// Speaks sounds such as "hh eh l ow" with the voice of a "woman" or a "man", around a pitch in Hz. `slowness`
/// stretches it without changing the pitch.
Samples Speak(const std::string& sounds, const std::string& speaker, float pitch, float slowness, int& sampleRate);

}  // namespace Bake
