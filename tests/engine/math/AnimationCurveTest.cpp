/*
 * Checks the values that animation curves give at, between and beyond their keys. The tests build
 * a curve from a ready-made shape or key by key, change its wrap modes, weights or tangents, and
 * compare Evaluate with values worked out by hand.
 */
#include "engine/math/AnimationCurve.h"

#include <gtest/gtest.h>

#include <limits>

namespace Engine {
namespace {

TEST(AnimationCurve, ReadyMadeShapes) {
    const AnimationCurve line = AnimationCurve::Linear(), ease = AnimationCurve::EaseInOut();
    for (const float t : {0.0f, 0.1f, 0.5f, 0.9f, 1.0f}) {
        EXPECT_FLOAT_EQ(line.Evaluate(t), t);
        EXPECT_FLOAT_EQ(ease.Evaluate(t), t * t * (3 - 2 * t));
    }
    // The arguments are time and value of the first key, then of the last, so this line falls from
    // 1 to 0. A curve without keys gives 0.
    EXPECT_EQ(AnimationCurve::Linear(0, 1, 1, 0).Evaluate(0.25f), 0.75f);
    EXPECT_TRUE(AnimationCurve().IsEmpty());
    EXPECT_EQ(AnimationCurve().Evaluate(3), 0);
}

TEST(AnimationCurve, KeysFindTheirPlace) {
    AnimationCurve curve;
    EXPECT_EQ(curve.AddKey({2, 20}), 0);
    EXPECT_EQ(curve.AddKey({1, 10}), 0);
    // AddKey returns the index where the key landed. A key with a time already taken goes behind
    // the older one, so from time 2 on the later value 30 counts.
    EXPECT_EQ(curve.AddKey({2, 30}), 2);
    EXPECT_EQ(curve.Evaluate(1.999999f), 20);
    EXPECT_EQ(curve.Evaluate(2), 30);  // two keys at one time make a step
}

TEST(AnimationCurve, GoesOnBeyondItsKeys) {
    const struct {
        WrapMode mode;
        float before, after;  // one and a half lengths outside, on a line from (1, 0) to (3, 2)
    } cases[] = {{WrapMode::Default, 0, 2},    {WrapMode::Once, 0, 2},           {WrapMode::ClampForever, 0, 2},
                 {WrapMode::Loop, 0.5f, 1.5f}, {WrapMode::PingPong, 0.5f, 1.5f}, {WrapMode{77}, 0, 2}};
    for (const auto& c : cases) {
        AnimationCurve curve = AnimationCurve::Linear(1, 0, 3, 2);
        // The line is 2 long. Loop shifts by whole lengths: -2.5 + 4 = 1.5 gives 0.5, and 6.5 - 4
        // = 2.5 gives 1.5. PingPong repeats every 4 and so meets the same values. An unknown mode
        // holds the end values.
        curve.before = curve.after = c.mode;
        EXPECT_FLOAT_EQ(curve.Evaluate(-2.5f), c.before) << static_cast<int>(c.mode);
        EXPECT_FLOAT_EQ(curve.Evaluate(6.5f), c.after) << static_cast<int>(c.mode);
    }
}

TEST(AnimationCurve, WeightsPullTheCurveAndInfiniteTangentsHoldIt) {
    AnimationCurve curve = AnimationCurve::EaseInOut();
    curve.keys[0].weightedMode = WeightedMode::Out;
    // The plain ease gives 0.3 * 0.3 * (3 - 0.6) = 0.216.
    EXPECT_NEAR(curve.Evaluate(0.3f), 0.216f, 1e-5f);  // a weight of a third changes nothing
    curve.keys[0].outWeight = 1;
    EXPECT_LT(curve.Evaluate(0.3f), 0.1f);
    // An infinite tangent holds the key's value right up to the next key, where it jumps.
    curve.keys[0].outTangent = std::numeric_limits<float>::infinity();
    EXPECT_EQ(curve.Evaluate(0.99f), 0);
    EXPECT_EQ(curve.Evaluate(1), 1);
}

}  // namespace
}  // namespace Engine
