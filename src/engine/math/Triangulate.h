#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/Vector.h"

namespace Engine {

/// Cuts the area inside an outline into triangles: three indices each, counter-clockwise. The outline may run either
/// way round and bend inwards; one with fewer than three points has no area.
std::vector<uint16_t> Triangulate(std::span<const Vector2> outline);

}  // namespace Engine
