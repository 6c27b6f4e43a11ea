#pragma once

#include <cstdint>

#include "engine/math/Vector.h"

namespace Engine {

/// Red, green, blue and opacity. Values may lie outside 0 to 1 and are clamped only when drawn.
struct Color {
    float r = 0, g = 0, b = 0, a = 0;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    static const Color white, black, clear;

    constexpr Color operator+(Color c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
    constexpr Color operator-(Color c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
    constexpr Color operator*(Color c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr bool operator==(Color c) const {
        const Color d = *this - c;
        return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < kEqualSquaredDistance;
    }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    /// Each channel limited to 0 to 1.
    Color Clamped() const;
};

inline constexpr Color Color::white{1, 1, 1, 1};
inline constexpr Color Color::black{0, 0, 0, 1};
inline constexpr Color Color::clear{0, 0, 0, 0};

/// A colour as a pixel holds it.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    constexpr bool operator==(const Color32&) const = default;
};

Color32 ToColor32(Color color);
constexpr Color ToColor(Color32 color) {
    return {color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f};
}

/// A colour by its place on the colour wheel (0 to 1, from red over green and blue to red again), how strong and how
/// bright it is. Nothing is clamped on the way there and back: a value above 1 gives channels above 1.
struct HueSaturationValue {
    float hue = 0, saturation = 0, value = 0;
};

HueSaturationValue ToHueSaturationValue(Color color);
Color ToColor(HueSaturationValue color, float alpha = 1);

}  // namespace Engine
