#include "framework/sound/SoundManager.h"
#include "gadgets/water/Karrow15ObjectFloatingOnCollider.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Water between -4 and 4, with its surface at 3. The floor lies on both sides of it, too.
class FloatingTest : public TouchFixture {
protected:
    FloatingTest() {
        AddManager<SoundManager>();
        water.animationCurve = AnimationCurve({{0, 0}, {0.5f, 1}, {1, 0}});
        water.fallSpeed = 2;
        water.floatingSpeed = 0.5f;
    }
    float HeightOf(const Draggable& thing) const { return thing.GetTransform().GetPosition().y; }
    /// The lowest and the highest place of the next seconds.
    std::pair<float, float> Watch(const Draggable& thing, float seconds) {
        float low = 99, high = -99;
        for (int frame = 0; frame < seconds * 30; ++frame) {
            world.StepFrames();
            low = std::min(low, HeightOf(thing));
            high = std::max(high, HeightOf(thing));
        }
        return {low, high};
    }

    Karrow15ObjectFloatingOnCollider& water =
        SpawnEdge("water", {0, 3}, 8).GetGameObject().AddComponent<Karrow15ObjectFloatingOnCollider>();
};

TEST_F(FloatingTest, WhatFallsInDipsComesUpAndBobsUntilItIsTaken) {
    Draggable& thing = SpawnThing("cup", {6, 1}, &floor.GetTransform());
    CarryAndDrop(thing, {0, 4});
    const auto [deepest, start] = Watch(thing, 2);
    EXPECT_NEAR(deepest, 3 - 0.25f - 0.3f, 0.02f);
    // Between a quarter and a half of its height.
    const auto [low, high] = Watch(thing, 2);
    EXPECT_NEAR(low, 2.5f, 0.02f);
    EXPECT_NEAR(high, 2.75f, 0.02f);

    // Only touched, it dips from where it is.
    const Vector2 finger = PlaceOf(thing) + Vector2(0, 0.5f);
    Down(finger);
    const float held = HeightOf(thing);
    world.StepFrames(10);
    EXPECT_FLOAT_EQ(HeightOf(thing), held);
    Lift(finger);
    EXPECT_LT(Watch(thing, 1).second, 2.78f);

    CarryAndDrop(thing, {6, 2});
    world.Run(1);
    EXPECT_TRUE(water.draggablesTween.empty());
    const auto [lowOnLand, highOnLand] = Watch(thing, 1);
    EXPECT_NEAR(lowOnLand, 1, 0.02f);
    EXPECT_FLOAT_EQ(lowOnLand, highOnLand);
}

TEST_F(FloatingTest, ABallRestsOnTheWaterAndRollsOnLandAgain) {
    Draggable& ball = SpawnThing("ball", {6, 1}, &floor.GetTransform());
    ball.kinematicWhenDown = false;
    CarryAndDrop(ball, {0, 4});
    world.Run(1);
    EXPECT_TRUE(ball.kinematicWhenDown);
    EXPECT_EQ(ball.draggableRigidbody2D->GetBodyType(), BodyType::Kinematic);
    CarryAndDrop(ball, {6, 2});
    EXPECT_FALSE(ball.kinematicWhenDown);
    world.Run(1);
    EXPECT_EQ(ball.draggableRigidbody2D->GetBodyType(), BodyType::Dynamic);
}

TEST_F(FloatingTest, SomeThingsStandOnTheWater) {
    auto& stone = DataAsset::Make<KeyTag>("stone");
    water.exceptionKeyTags = {&stone};
    Draggable& thing = SpawnThing("stone", {6, 1}, &floor.GetTransform());
    thing.keyTag = &stone;
    CarryAndDrop(thing, {0, 4});
    world.Run(1);
    const auto [low, high] = Watch(thing, 1);
    EXPECT_NEAR(low, 3, 0.02f);
    EXPECT_FLOAT_EQ(low, high);
}
