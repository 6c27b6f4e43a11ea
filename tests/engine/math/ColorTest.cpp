/*
 * Checks color conversions and gradients against values worked out by hand. Colors go to hue,
 * saturation and value and back, or to 8-bit pixels, and only the pixels clamp their channels.
 * Gradients blend color and opacity separately.
 */
#include "engine/math/Color.h"

#include <gtest/gtest.h>

#include "engine/math/Gradient.h"

namespace Engine {
namespace {

TEST(Color, HueSaturationAndValueGoThereAndBackUnclamped) {
    const struct {
        Color color;
        HueSaturationValue expected;
    } cases[] = {
        {{1, 0, 0}, {0, 1, 1}},
        {{1, 1, 0}, {1 / 6.0f, 1, 1}},
        {{0, 1, 0}, {1 / 3.0f, 1, 1}},
        {{0, 0, 0.5f}, {2 / 3.0f, 1, 0.5f}},
        {{1, 0, 0.5f}, {11 / 12.0f, 1, 1}},
        {{0.3f, 0.3f, 0.3f}, {0, 0, 0.3f}},
        {{0, 0, 0}, {0, 0, 0}},
        {{1.15f, 0.575f, 0.575f}, {0, 0.5f, 1.15f}},
    };
    // Hue runs from 0 to 1 round the circle. For (1, 0, 0.5) it is (0 - 0.5) / 6 = -1/12, which
    // wraps to 11/12. Greys have no hue and read 0.
    for (const auto& [color, expected] : cases) {
        const HueSaturationValue hsv = ToHueSaturationValue(color);
        // Comparing as Vector3 allows for small rounding errors.
        EXPECT_EQ(Vector3(hsv.hue, hsv.saturation, hsv.value),
                  Vector3(expected.hue, expected.saturation, expected.value));
        EXPECT_EQ(ToColor(hsv), color);
    }
    EXPECT_EQ(ToColor(HueSaturationValue{1, 1, 1}), Color(1, 0, 0));
    EXPECT_EQ(ToColor(HueSaturationValue{0.5f, 0.5f, -0.1f}), Color(-0.05f, -0.1f, -0.1f));
}

TEST(Color, PixelsHoldClampedRoundedChannels) {
    // 0.5 * 255 = 127.5 rounds up to 128, and 0.998 * 255 = 254.49 rounds down to 254.
    EXPECT_EQ(ToColor32({1.5f, -1, 0.5f, 0.998f}), (Color32{255, 0, 128, 254}));
    EXPECT_EQ(ToColor32(ToColor(Color32{1, 2, 3, 4})), (Color32{1, 2, 3, 4}));
}

TEST(Gradient, BlendsColorsAndOpacityOnTheirOwnKeys) {
    // The color keys are out of order on purpose, and the 0 opacity inside the second color must
    // not count: opacity comes from the second list alone.
    const Gradient gradient({{Color(0, 0, 1), 0.75f}, {Color(1, 0, 0, 0), 0.25f}}, {{0, 1}, {1, 0}});
    EXPECT_EQ(gradient.Evaluate(-1), Color(1, 0, 0, 1));
    EXPECT_EQ(gradient.Evaluate(0.5f), Color(0.5f, 0, 0.5f, 0.5f));
    EXPECT_EQ(gradient.Evaluate(2), Color(0, 0, 1, 0));
    EXPECT_EQ(Gradient().Evaluate(0.5f), Color::white);
}

}  // namespace
}  // namespace Engine
