#include "touch/Wobble.h"

#include "engine/content/Resources.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "engine/graphics/Stage.h"
#include "engine/graphics/SteadyPose.h"
#include "framework/core/ComeToRest.h"
#include "serializer/SaveFixture.h"
#include "touch/TouchFixture.h"

namespace Framework::Core {
namespace {

class WobbleTest : public TouchFixture {
protected:
    /// How high the picture of a point one unit above the thing's place is.
    float GetHeight() const {
        QuadVertex top{PlaceOf(cup) + Vector2(0, 1)};
        wobble.Apply({&top, 1});
        return top.position.y - PlaceOf(cup).y;
    }

    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    Wobble& wobble = cup.GetGameObject().AddComponent<Wobble>();
};

TEST_F(WobbleTest, WhatIsDroppedIsFlatAtOnceAndStandsWhereItWould) {
    world.StepFrames(2);
    EXPECT_FALSE(wobble.IsBent());
    Carry(cup, {3, 4});
    EXPECT_GT(GetHeight(), 1) << "it is larger in the hand";

    Lift({3, 4.5f});
    while (PlaceOf(cup).y > 1.01f && world.clock.now < 10) world.StepFrames();
    EXPECT_LT(GetHeight(), 0.97f);
    EXPECT_LT(Distance(PlaceOf(cup), {3, 1}), 0.02f);
    EXPECT_EQ(cup.GetTransform().GetLocalScale(), Vector3::one);
    EXPECT_EQ(cup.GetTransform().GetRotation(), Quaternion());
    world.Run(2);
    EXPECT_FALSE(wobble.IsBent());
}

TEST_F(WobbleTest, WhatIsCarriedHangsBackAndATapIsAnswered) {
    Down({0, 1.5f});
    for (int i = 1; i < 10; ++i) Move({static_cast<float>(i) * 0.3f, 3});
    QuadVertex foot{PlaceOf(cup)};
    wobble.Apply({&foot, 1});
    EXPECT_LT(foot.position.x, PlaceOf(cup).x - 0.05f);
    Lift({2.7f, 3});
    world.Run(3);
    EXPECT_FALSE(wobble.IsBent());

    const Vector2 middle = PlaceOf(cup) + Vector2(0, 0.5f);
    Down(middle);
    Lift(middle);
    EXPECT_TRUE(wobble.IsBent());
    world.Run(2);
    EXPECT_FALSE(wobble.IsBent());
}

TEST_F(WobbleTest, WhoeverBreathesIsSoftWhateverIsHeardOfTheLanding) {
    wobble.breath = 0.01f;
    cup.dropSound = SoundManager::DefaultDropSounds::Custom;
    Carry(cup, {3, 4});
    Lift({3, 4.5f});
    while (PlaceOf(cup).y > 1.01f && world.clock.now < 10) world.StepFrames();
    EXPECT_LT(GetHeight(), 0.9f);
}

TEST(WobblePictureTest, BendWithAllThatIsBelowExceptWhatIsSteady) {
    Stage stage;
    SpriteRenderer& lamp = stage.Show({0, 1, 0});
    stage.Show({0, -1, 0}, Color::white, &lamp.GetTransform());
    stage.Show({1, -1, 0}, Color::white, &lamp.GetTransform()).GetGameObject().AddComponent<SteadyPose>();
    auto& wobble = lamp.GetGameObject().AddComponent<Wobble>();
    wobble.hangs = true;
    const Pixels atRest = stage.Picture();
    wobble.Shake();
    stage.StepFrames(5);
    const Pixels swinging = stage.Picture();
    // The left edges of the two lower pictures.
    EXPECT_NE(stage.At(atRest, -0.47f, -1), stage.At(swinging, -0.47f, -1));
    for (const float x : {0.53f, 1.47f}) EXPECT_EQ(stage.At(atRest, x, -1), stage.At(swinging, x, -1));
    stage.Run(8);
    EXPECT_TRUE(stage.Picture().data == atRest.data);
}

using WobbleSavingTest = SaveFixture;

/// A room that is left while a teddy is still flat and a child's arms are up.
TEST_F(WobbleSavingTest, WhatHasJustLandedIsSavedAsIfItHadLongBeen) {
    DesktopDevice device(home / "device");
    auto& floor = world.Spawn<EdgeCollider2D>("floor");
    floor.GetGameObject().SetLayer(Layers::Floor);
    floor.SetPoints({{-20, 0}, {20, 0}});
    floor.GetGameObject().AddComponent<PlacementCollider>();
    for (const char* name : {"teddy", "mia"}) {
        GameObject& thing = Copy(*Resources::Get().Load<GameObject>(name), Vector3(0, 3, 0), {}, nullptr);
        const auto& wobble = *thing.GetComponent<Wobble>();
        while (thing.GetTransform().GetPosition().y > 0.05f && world.clock.now < 20) world.StepFrames();
        EXPECT_TRUE(wobble.IsBent()) << name;
        BringToRest(thing);
        const auto bytes = Save({&thing});
        world.Run(3);
        BringToRest(thing);
        EXPECT_TRUE(Save({&thing}) == bytes) << name;
        Object::DestroyNow(&thing);
    }
}

}  // namespace
}  // namespace Framework::Core
