#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "engine/math/Vector.h"

namespace Engine {

/// How large the picture of a PNG or JPEG file will be, without unpacking it. None for other files.
std::optional<Vector2Int> ReadPictureSize(std::span<const uint8_t> file);

}  // namespace Engine
