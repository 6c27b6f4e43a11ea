#pragma once

#include <vector>

#include "engine/Marks.h"
#include "engine/math/Color.h"

namespace Engine {

struct RECORD GradientColorKey {
    Color color;  // its own opacity doesn't count
    float time = 0;
};

struct RECORD GradientAlphaKey {
    float alpha = 1;
    float time = 0;
};

/// A run of colours from 0 to 1, with opacity on keys of its own. White and opaque where it has no keys.
struct RECORD Gradient {
    /// As many as needed, in order of time.
    std::vector<GradientColorKey> colorKeys;
    std::vector<GradientAlphaKey> alphaKeys;

    Gradient() = default;
    /// Takes the keys in any order.
    Gradient(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas);

    Color Evaluate(float time) const;

    /// Content may list the keys in any order.
    void OnAfterDeserialize();
};

}  // namespace Engine
