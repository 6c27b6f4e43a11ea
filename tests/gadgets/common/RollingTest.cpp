/*
 * Moves a wheel sideways in five equal steps and checks that its turning matches the distance
 * covered.
 */
#include "gadgets/common/Rolling.h"

#include <gtest/gtest.h>

#include <numbers>

#include "TestWorld.h"

using namespace Framework::Custom;

TEST(Rolling, TurnsAsFarAsItsRimGoes) {
    TestWorld world;
    Rolling& wheel = world.Spawn<Rolling>("wheel", {3, 0});
    wheel.radius = 0.5f;
    const float quarter = std::numbers::pi_v<float> / 4;  // of the way around
    for (int turns = 1; turns <= 5; ++turns) {
        wheel.GetTransform().SetPosition({3 + turns * quarter, 0});
        world.StepFrames();
        // At radius 0.5 the rim measures pi, so each step of pi/4 turns the wheel by -90 degrees.
        // The remainder makes 270 and -90 count as equal.
        EXPECT_NEAR(std::remainder(wheel.GetTransform().GetEulerAngles().z + 90.f * turns, 360.f), 0, 0.1f);
    }
}
