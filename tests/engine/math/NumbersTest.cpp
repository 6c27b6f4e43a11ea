/*
 * Checks the number helpers: rounding, conversion to integers, comparison, blending, angles and
 * random draws. Most cases sit on a border, such as an exact half, the largest integer or a full
 * circle, where a simpler formula would give another result.
 */
#include "engine/math/Numbers.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/math/Random.h"

namespace Engine {
namespace {

constexpr float kInfinity = std::numeric_limits<float>::infinity();

// The halves used here, such as 0.125 and 2.5, are exact in binary, so they are true ties.
// 0.49999997 is there because adding 0.5 to it as a float gives 1, and rounding down would then
// yield 1 instead of 0.
TEST(Numbers, RoundToDecimalsTakesExactHalvesToEven) {
    const struct {
        float value;
        int decimals;
        float rounded;
    } cases[] = {{0.125f, 2, 0.12f}, {0.375f, 2, 0.38f}, {-0.125f, 2, -0.12f}, {2.5f, 0, 2},    {3.5f, 0, 4},
                 {-2.5f, 0, -2},     {1.006f, 2, 1.01f}, {0.49999997f, 0, 0},  {1.25f, 1, 1.2f}};
    for (const auto& c : cases) EXPECT_EQ(RoundToDecimals(c.value, c.decimals), c.rounded) << c.value;
}

// 2147483647.5 still fits once its fraction is gone; 2147483648 does not. Whatever does not fit,
// infinity and NaN included, becomes the lowest integer.
TEST(Numbers, IntegersDropTheFractionAndNothingElseFits) {
    const int lowest = std::numeric_limits<int>::min();
    const std::pair<double, int> cases[] = {
        {2.9, 2},       {-2.9, -2},      {2147483647.5, 2147483647}, {2147483648.0, lowest},
        {1e30, lowest}, {-1e30, lowest}, {kInfinity, lowest},        {std::nan(""), lowest}};
    for (const auto& [value, integer] : cases) EXPECT_EQ(TruncateToInt(value), integer) << value;
    EXPECT_EQ(RoundToInt(2.5), 2);
    EXPECT_EQ(RoundToInt(3.5), 4);
}

// The tolerance scales with the values: 0.5 is little beside a million, while 0.00001 is too much
// beside 1 and even 1e-30 differs from 0.
TEST(Numbers, ApproximatelyEqualGrowsWithTheValues) {
    EXPECT_TRUE(ApproximatelyEqual(1000000, 1000000.5f));
    EXPECT_FALSE(ApproximatelyEqual(1, 1.00001f));
    EXPECT_TRUE(ApproximatelyEqual(0.1f + 0.2f, 0.3f));
    EXPECT_TRUE(ApproximatelyEqual(0, 0));
    EXPECT_FALSE(ApproximatelyEqual(0, 1e-30f));
}

TEST(Numbers, WaysEndExactlyAtTheirTarget) {
    EXPECT_EQ(Lerp(0.1f, 0.7f, 1), 0.7f);
    // Lerp holds the share between 0 and 1, whereas Blend goes on past the end: 2 + 2 * 1.5 = 5.
    EXPECT_EQ(Lerp(2, 4, -3), 2);
    EXPECT_EQ(Blend(2, 4, 1.5f), 5);
    EXPECT_EQ(SmoothStep(2, 4, 0.5f), 3);
    EXPECT_EQ(MoveToward(1, 2, 0.75f), 1.75f);
    EXPECT_EQ(MoveToward(1.5f, -2, 5), -2);
    EXPECT_EQ(MoveToward(Vector2(0, 0), Vector2(3, 4), 2.5f), Vector2(1.5f, 2));
    // No distance is left here, so a direction found by dividing by it would be NaN.
    EXPECT_EQ(MoveToward(Vector3(1, 1), Vector3(1, 1), 0), Vector3(1, 1));
}

TEST(Numbers, AnglesGoRoundTheCircle) {
    EXPECT_EQ(WrapAngle(-90), 270);
    EXPECT_EQ(WrapAngle(720), 0);
    // -1e-9 + 360 rounds to 360 as a float, which must still come out as 0.
    EXPECT_EQ(WrapAngle(-1e-9f), 0);
    EXPECT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_EQ(DeltaAngle(10, 350), -20);
    EXPECT_EQ(DeltaAngle(0, 180), 180);
    // The result is not wrapped: half of the 20 degrees from 350 is 360.
    EXPECT_EQ(LerpAngle(350, 10, 0.5f), 360);
    EXPECT_FLOAT_EQ(DirectionAngle({-1, 1}), 135);
    EXPECT_EQ(PingPong(2.5f, 2), 1.5f);
    EXPECT_EQ(PingPong(-0.5f, 2), 0.5f);
    EXPECT_EQ(Repeat(-0.5f, 2), 1.5f);
}

TEST(Vector, EqualWithinWhatSumsLose) {
    EXPECT_EQ(Vector3(1, 2, 3), Vector3(1, 2, 3.000009f));
    EXPECT_NE(Vector3(1, 2, 3), Vector3(1, 2, 3.00002f));
    // Vectors this short count as having no direction and normalize to zero.
    EXPECT_EQ(Vector2(1e-5f, 0).Normalized().Length(), 0);
    EXPECT_EQ(Vector2(2e-5f, 0).Normalized().Length(), 1);
}

TEST(Random, DrawsWithinItsEnds) {
    Random random(1);
    float low = 1, high = 0;
    int counts[4] = {};
    for (int i = 0; i < 40000; ++i) {
        const float share = random.Share();
        low = std::min(low, share);
        high = std::max(high, share);
        const int integer = random.Integer(-2, 2);
        // The upper end is excluded, which leaves four values with about 10000 draws each. The
        // check must stop the test, because the next line uses the value as an index.
        ASSERT_TRUE(integer >= -2 && integer < 2);
        ++counts[integer + 2];
    }
    EXPECT_TRUE(low >= 0 && low < 0.001f && high > 0.999f && high <= 1);
    for (const int count : counts) EXPECT_NEAR(count, 10000, 400);
    // An empty range gives its lower end. The range below is wider than an int can count.
    EXPECT_EQ(random.Integer(3, 3), 3);
    EXPECT_GE(random.Integer(INT32_MIN, INT32_MAX), INT32_MIN);
}

TEST(Random, SameSeedSameDraws) {
    Random a(7), b(7), c(8);
    const std::string guid = a.Guid();
    EXPECT_EQ(guid, b.Guid());
    EXPECT_NE(guid, c.Guid());
    ASSERT_EQ(guid.size(), 36u);
    for (size_t i = 0; i < guid.size(); ++i) {
        const bool isHyphen = i == 8 || i == 13 || i == 18 || i == 23;
        EXPECT_EQ(guid[i] == '-', isHyphen) << guid;
        EXPECT_NE(std::string("0123456789abcdef-").find(guid[i]), std::string::npos) << guid;
    }
}

}  // namespace
}  // namespace Engine
