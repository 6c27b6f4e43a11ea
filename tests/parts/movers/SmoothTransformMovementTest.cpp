#include "parts/movers/SmoothTransformMovement.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/graphics/SpriteRenderer.h"
#include "parts/movers/SwimmingFish.h"

using namespace Framework::Custom;

class SmoothTransformMovementTest : public testing::Test {
protected:
    SmoothTransformMovementTest() {
        turtle.transformToMove = &turtle.GetTransform();
        turtle.xPosRange = {2, 3};
        turtle.yPosRange = {1, 2};
        turtle.durationMultiplier = 0.1f;
        turtle.OnMovementEnded.Add(&turtle, [this] { ++roads; });
    }
    Vector3 Place() const { return turtle.GetTransform().GetPosition(); }

    TestWorld world;
    SmoothTransformMovement& turtle = world.Spawn<SmoothTransformMovement>("turtle", {1, 1});
    int roads = 0;
};

TEST_F(SmoothTransformMovementTest, CutsEachCornerOfTheRoadThreeTimes) {
    std::vector<Vector2> road(11);
    for (const size_t count : {20u, 38u, 74u}) {
        road = SmoothTransformMovement::Chaikin(road);
        EXPECT_EQ(road.size(), count);
    }
    const auto cut = SmoothTransformMovement::Chaikin({{0, 0}, {4, 0}, {4, 4}});
    EXPECT_EQ(cut, (std::vector<Vector2>{{0, 0}, {3, 0}, {4, 1}, {4, 4}}));
}

TEST_F(SmoothTransformMovementTest, LooksWhereItGoesAndComesBackToWhereItStarted) {
    turtle.useFlipping = true;
    auto& picture = turtle.GetGameObject().AddComponent<SpriteRenderer>();
    world.StepFrames();
    turtle.StartMovement();
    float before = Place().x;
    int looks = 0;
    for (int frame = 0; frame < 900 && roads == 0; ++frame) {
        world.StepFrames();
        const float step = Place().x - before;
        before = Place().x;
        // Between two frames it may turn round.
        if (std::abs(step) > 0.05f) looks += picture.IsFlippedX() == (step < 0) ? 1 : -1;
    }
    EXPECT_GT(looks, 5);
    EXPECT_EQ(roads, 1);
    EXPECT_EQ(Place(), Vector3(1, 1));
}

TEST_F(SmoothTransformMovementTest, KeepsItsPaceAroundCornersAndStandsStillWhereThereIsNoRoom) {
    turtle.xPosRange = {-20, 20};
    world.StepFrames();
    turtle.StartMovement();
    int steady = 0;
    for (int frame = 0; frame < 60; ++frame) {
        const Vector3 before = Place();
        world.StepFrames();
        steady += Distance(Place(), before) > 0.3f;  // at 10 units a second, unless a corner lies in between
        EXPECT_LT(Distance(Place(), before), 0.34f);
    }
    EXPECT_GT(steady, 50);
    auto& fish = turtle.GetGameObject().AddComponent<SwimmingFish>();
    fish.smoothMovement = &turtle;
    const Vector3 here = Place();
    turtle.xPosRange = {here.x, here.x};
    turtle.yPosRange = {here.y, here.y};
    world.Run(1);
    EXPECT_EQ(Place(), here);
}

TEST_F(SmoothTransformMovementTest, StartledItDashesOffAndCalmsDown) {
    turtle.durationMultiplier = 1;
    turtle.onTapDurationMultiplier = 0.1f;
    world.StepFrames();
    turtle.StartMovement();
    turtle.SpeedUpMovement(2);
    EXPECT_NEAR(turtle.duration, 0.1f, 0.02f);
    world.Run(1);
    EXPECT_NEAR(turtle.duration, 0.55f, 0.05f);
    world.Run(1.2f);
    EXPECT_FLOAT_EQ(turtle.duration, 1);
}

TEST_F(SmoothTransformMovementTest, AFishRoamsWithoutEndOnceItSwims) {
    auto& fish = turtle.GetGameObject().AddComponent<SwimmingFish>();
    fish.smoothMovement = &turtle;
    fish.swimOnStart = false;
    world.Run(1);
    EXPECT_EQ(Place(), Vector3(1, 1));
    fish.StartSwimming();
    for (int second = 0; second < 60 && roads < 2; ++second) world.Run(1);
    EXPECT_GE(roads, 2);
    fish.StopSwimming();
    const Vector3 stopped = Place();
    world.Run(1);
    EXPECT_EQ(Place(), stopped);
}
