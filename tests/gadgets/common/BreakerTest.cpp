#include "gadgets/common/DraggableBreaker.h"

#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class BreakerTest : public TouchFixture {
protected:
    DraggableBreaker& SpawnPlate(const std::string& name, float x) {
        Draggable& thing = SpawnThing(name, {x, 1}, nullptr, &tag);
        auto& plate = thing.GetGameObject().AddComponent<DraggableBreaker>();
        plate.intactLook = &thing.GetTransform().GetChild(0)->GetGameObject();
        plate.brokenLook = &world.Spawn("pieces", {x, 1}, &thing.GetTransform());
        thing.destroyForever = true;
        return plate;
    }
    SocketTag& tag = DataAsset::Make<SocketTag>("dish");
};

TEST_F(BreakerTest, OnlyAHighFallOutOfTheHandBreaksAThing) {
    DraggableBreaker &plate = SpawnPlate("plate", 0), &cup = SpawnPlate("cup", 3);
    world.StepFrames();
    EXPECT_FALSE(plate.brokenLook->IsActiveSelf());
    cup.GetTransform().SetY(4);
    cup.GetComponent<Draggable>()->BeginFall();
    world.Run(1.5f);
    EXPECT_FALSE(cup.shouldBreak) << "nobody has dropped it";
    for (const auto& [height, isBroken] : {std::pair(0.9f, false), {1.1f, true}}) {
        CarryAndDrop(*plate.GetComponent<Draggable>(), {0, 1 + height});
        world.Run(1);
        EXPECT_EQ(plate.shouldBreak, isBroken) << height;
        EXPECT_EQ(plate.brokenLook->IsActiveSelf(), isBroken);
    }
    const Ref<DraggableBreaker> gone = &plate;
    world.Run(4);
    EXPECT_TRUE(gone);
    world.Run(1);
    EXPECT_FALSE(gone);
}

TEST_F(BreakerTest, WhatLiesOnItBreaksOrFalls) {
    DraggableBreaker &plate = SpawnPlate("plate", 0), &cup = SpawnPlate("cup", 3);
    Draggable& apple = SpawnThing("apple", {-3, 1}, nullptr, &tag);
    GameObject& dish = GameObject::Create("dish", &plate.GetTransform());
    dish.SetActive(false);
    dish.GetTransform().SetLocalPosition({0, 0.8f, 0});
    auto& socket = dish.AddComponent<Socket>();
    socket.zone = &dish.AddComponent<Zone>();
    socket.tags = {&tag};
    dish.SetActive(true);
    ASSERT_TRUE(socket.TryToReceive(&cup.GetGameObject()) && socket.TryToReceive(&apple.GetGameObject()));
    world.Run(0.5f);
    CarryAndDrop(*plate.GetComponent<Draggable>(), {0, 4});
    world.Run(1.5f);
    EXPECT_TRUE(plate.shouldBreak && cup.shouldBreak);
    EXPECT_NEAR(apple.GetLowestPoint(), 1, 0.05f);
    const Ref<DraggableBreaker> goneCup = &cup;
    world.Run(6);
    EXPECT_FALSE(goneCup);
    EXPECT_TRUE(apple.IsAlive() && apple.GetGameObject().IsActiveInHierarchy());
}

TEST_F(BreakerTest, GlassStaysAsClearAsItWas) {
    DraggableBreaker& glass = SpawnPlate("glass", 0);
    glass.GetComponent<Draggable>()->destroyForever = false;
    auto& piece = glass.brokenLook->AddComponent<SpriteRenderer>();
    piece.SetColor({1, 1, 1, 0.5f});
    world.StepFrames();
    glass.Break();
    world.Run(glass.brokenDuration + glass.fadeDuration / 2);
    EXPECT_LT(piece.GetColor().a, 0.4f);
    BringEverythingToRest();  // the tablet is put aside in the middle
    EXPECT_FLOAT_EQ(piece.GetColor().a, 0.5f);
    world.Run(1);
    EXPECT_FALSE(glass.shouldBreak);
    EXPECT_FLOAT_EQ(piece.GetColor().a, 0.5f);
}
