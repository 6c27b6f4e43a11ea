#pragma once

#include "Files.h"

namespace Bake {

/// Packs left and right in turn as Ogg Vorbis, a tenth of the plain samples. The same samples give the same bytes.
Bytes PackVorbis(const std::vector<float>& samples, int channels, int sampleRate);

}  // namespace Bake
