#include "parts/Limbs.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/math/Numbers.h"

using namespace Framework::Custom;

class LimbsTest : public testing::Test {
protected:
    void Move(Vector2 way, int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            puppet.SetPosition(puppet.GetPosition() + Vector3(way.x, way.y, 0));
            world.StepFrames();
        }
    }
    float Angle() const { return DeltaAngle(0, arm.GetEulerAngles().z); }

    TestWorld world;
    Transform& puppet = world.Spawn("puppet").GetTransform();
    Transform& arm = world.Spawn("arm", {}, &puppet).GetTransform();
    Limbs& limbs = puppet.GetGameObject().AddComponent<Limbs>();
    Limbs::Module& limb = limbs.limbs.emplace_back(&arm, 20, -45, 45, 1, 1, false, true);
};

TEST_F(LimbsTest, LeanBackWhileThePuppetMoves) {
    world.StepFrames();
    EXPECT_NEAR(Angle(), 20, 0.01f);
    const std::tuple<Vector2, float> moves[] = {
        {{0.05f, 0}, 20}, {{3, 0}, -45}, {{-3, 0}, 45}, {{0, -3}, 45}, {{0, 3}, 0}};
    for (const auto& [way, expected] : moves) {
        Move(way, 40);
        EXPECT_NEAR(Angle(), expected, 0.5f) << way.x << ", " << way.y;
    }
    Move({}, 300);
    EXPECT_NEAR(Angle(), 20, 0.2f);

    limbs.SetFreeze(true);
    Move({3, 0}, 10);
    EXPECT_NEAR(Angle(), 20, 0.2f);
    arm.SetAngle(70);
    limbs.SetToDefaults(true);
    EXPECT_NEAR(Angle(), 20, 0.01f);
    limbs.SetFromCapture();
    EXPECT_NEAR(Angle(), 70, 0.01f);
}

TEST_F(LimbsTest, ReachForWhatTheyLookAt) {
    limb.upperLimit = 180;
    limb.lowerLimit = -180;
    limb.offset = 10;
    Transform& toy = world.Spawn("toy", {2, 0}).GetTransform();
    limb.lookAtTransform = &toy;
    world.Run(12);
    EXPECT_NEAR(Angle(), 100, 0.2f) << "it hangs at 0, and points to the right at 90";
    limb.upperLimit = 45;
    world.Run(12);
    EXPECT_NEAR(Angle(), 45, 0.2f) << "the limits count after the offset";
}

TEST_F(LimbsTest, AMirroredPuppetHangsMirrored) {
    Transform& flipped = world.Spawn("flipped").GetTransform();
    flipped.SetLocalScale({-1, 1, 1});
    puppet.SetParent(&flipped, Keep::LocalPlacement);
    world.Run(12);
    EXPECT_NEAR(Angle(), -20, 0.2f);
}
