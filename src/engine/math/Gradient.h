#pragma once

#include <vector>

#include "engine/math/Color.h"

namespace Engine {

struct GradientColorKey {
    Color color;  // its own opacity doesn't count
    float time = 0;
};

struct GradientAlphaKey {
    float alpha = 1;
    float time = 0;
};

/// A run of colours from 0 to 1, with opacity on keys of its own. White and opaque until keys are set.
class Gradient {
public:
    Gradient() = default;
    Gradient(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas) {
        SetKeys(std::move(colors), std::move(alphas));
    }

    /// Takes the keys in any order and number.
    void SetKeys(std::vector<GradientColorKey> colors, std::vector<GradientAlphaKey> alphas);
    const std::vector<GradientColorKey>& ColorKeys() const { return _colors; }
    const std::vector<GradientAlphaKey>& AlphaKeys() const { return _alphas; }

    Color Evaluate(float time) const;

private:
    std::vector<GradientColorKey> _colors;  // both in order of time
    std::vector<GradientAlphaKey> _alphas;
};

}  // namespace Engine
