#include "parts/movers/PathFollow.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "parts/movers/Wanderer.h"

TEST(PathFollowTest, ALegLastsAsLongAsItsWayAndEndsExactlyOnItsPoint) {
    TestWorld world;
    auto& snail = world.Spawn<Wanderer>("snail");
    world.StepFrames();
    snail.endPoint = {2.4f, 0, 0};
    snail.StartMovement();
    world.Run(1.8f);
    EXPECT_EQ(snail.arrivals, 0);
    EXPECT_NEAR(snail.GetTransform().GetPosition().x, 1.8f * 1.2f, 0.09f);
    world.Run(0.3f);
    EXPECT_EQ(snail.arrivals, 1);
    EXPECT_FLOAT_EQ(snail.GetTransform().GetPosition().x, 2.4f);
}

TEST(PathFollowTest, ALegWithoutLengthIsOverAtOnceAndTheOneBehindItCanBeStopped) {
    TestWorld world;
    auto& snail = world.Spawn<Wanderer>("snail");
    world.StepFrames();
    snail.next = {{3, 0, 0}};
    snail.StartMovement();
    EXPECT_EQ(snail.arrivals, 1);
    world.Run(1);
    EXPECT_NEAR(snail.GetTransform().GetPosition().x, 1.2f, 0.09f);
    snail.isOn = true;
    snail.ToggleMovement();
    const float stopped = snail.GetTransform().GetPosition().x;
    world.Run(1);
    EXPECT_FLOAT_EQ(snail.GetTransform().GetPosition().x, stopped);
    // From here on anew. Started twice it is no faster.
    snail.startPoint = snail.GetTransform().GetPosition();
    snail.ResetTimer();
    snail.isOn = false;
    snail.ToggleMovement();
    snail.StartMovement();
    world.Run(0.5f);
    EXPECT_NEAR(snail.GetTransform().GetPosition().x, stopped + 0.6f, 0.09f);
}

TEST(PathFollowTest, ALegLeadsFromOneThingToAnother) {
    TestWorld world;
    auto& snail = world.Spawn<Wanderer>("snail");
    world.StepFrames();
    snail.SetMovementFromToPositions(&world.Spawn("leaf", {2, 1}).GetTransform(),
                                     &world.Spawn("flower", {2, 3}).GetTransform());
    snail.StartMovement();
    world.StepFrames();
    EXPECT_NEAR(Distance(snail.GetTransform().GetPosition(), Vector3(2, 1)), 0, 0.1f);
    world.Run(4);
    EXPECT_EQ(snail.GetTransform().GetPosition(), Vector3(2, 3));
}
