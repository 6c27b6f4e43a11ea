#include "engine/math/Color.h"

#include <algorithm>

#include "engine/math/Numbers.h"

namespace Engine {

Color Color::Clamped() const { return {Clamp01(r), Clamp01(g), Clamp01(b), Clamp01(a)}; }

Color32 ToColor32(Color color) {
    const auto byte = [](float channel) { return static_cast<uint8_t>(std::lround(Clamp01(channel) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

HueSaturationValue ToHueSaturationValue(Color color) {
    const float high = std::max({color.r, color.g, color.b}), low = std::min({color.r, color.g, color.b});
    const float spread = high - low;
    if (spread == 0 || high == 0) return {0, 0, high};
    float sixths = 0;
    if (high == color.r) {
        sixths = (color.g - color.b) / spread;
    } else if (high == color.g) {
        sixths = 2 + (color.b - color.r) / spread;
    } else {
        sixths = 4 + (color.r - color.g) / spread;
    }
    return {Repeat(sixths / 6, 1), spread / high, high};
}

Color ToColor(HueSaturationValue color, float alpha) {
    const float sixths = Repeat(color.hue, 1) * 6;
    // How far each channel falls below the value: not at all within a sixth of its own colour, wholly opposite to it.
    const auto channel = [&](float place) {
        const float distance = std::abs(Repeat(sixths - place + 3, 6) - 3);
        return color.value * (1 - color.saturation * Clamp01(distance - 1));
    };
    return {channel(0), channel(2), channel(4), alpha};
}

}  // namespace Engine
