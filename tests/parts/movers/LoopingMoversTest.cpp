#include "parts/movers/MoveTransformByCurve.h"
#include "parts/movers/MovementWithSpeed.h"
#include "serializer/SaveFixture.h"

using namespace Framework::Custom;

class LoopingMoversTest : public SaveFixture {};

TEST_F(LoopingMoversTest, StoppedAndPlayedAgainItGoesOnFromThere) {
    auto& ant = world.Spawn<MovementWithSpeed>("ant");
    ant.endValue = {2, 0};
    ant.animationCurve = AnimationCurve::Linear();
    world.Run(1);
    ant.StopTween();
    const float stopped = ant.GetTransform().GetPosition().x;
    EXPECT_NEAR(stopped, 1, 0.1f);
    world.Run(1);
    EXPECT_FLOAT_EQ(ant.GetTransform().GetPosition().x, stopped);
    ant.PlayTween();
    world.Run(0.5f);
    EXPECT_NEAR(ant.GetTransform().GetPosition().x, stopped + 0.5f, 0.1f);
    // At the end it begins anew.
    world.Run(1);
    EXPECT_NEAR(ant.GetTransform().GetPosition().x, 0.5f, 0.15f);
}

TEST_F(LoopingMoversTest, SavedOnItsWayItWalksOnAndMayEndThere) {
    auto& ant = world.Spawn<MovementWithSpeed>("ant");
    ant.endValue = {1, 0};
    ant.playOnStart = ant.restartOnComplete = false;
    world.Run(0.5f);
    EXPECT_FLOAT_EQ(ant.GetTransform().GetPosition().x, 0);
    ant.PlayTween();
    const std::vector<uint8_t> bytes = Save({&ant.GetGameObject()});
    Leave({&ant.GetGameObject()});
    auto& again = *Load(bytes).at(0)->GetComponent<MovementWithSpeed>();
    world.Run(1.5f);
    EXPECT_FLOAT_EQ(again.GetTransform().GetPosition().x, 1);
    EXPECT_FALSE(again.isOn);
}

TEST_F(LoopingMoversTest, ABoatSailsAwayAndComesBack) {
    auto& boat = world.Spawn<MoveTransformByCurve>("boat");
    boat.endPosition = {-2, 1};
    boat.GetTransform().SetLocalScale({0.8f, 0.8f});
    world.Run(2.9f);
    EXPECT_EQ(boat.GetTransform().GetPosition(), Vector3());
    world.Run(13.3f);  // it has waited for 6 seconds at most
    EXPECT_EQ(boat.GetTransform().GetPosition(), Vector3(-2, 1));
    EXPECT_FLOAT_EQ(boat.GetTransform().GetLocalScale().x, 0.3f);
    world.Run(16.3f);
    EXPECT_NEAR(boat.GetTransform().GetLocalScale().x, 0.8f, 0.01f);
}
