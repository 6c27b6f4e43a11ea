#pragma once

#include <numeric>
#include <vector>

#include "engine/math/Color.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// What comes out when equal parts are stirred together. None gives nothing.
inline Color MixColors(const std::vector<Color>& colors) {
    return colors.empty() ? Color() : std::accumulate(colors.begin(), colors.end(), Color()) * (1.f / colors.size());
}

}  // namespace Framework::Custom
