#include "gadgets/shops/ConveyorBelt.h"

#include "gadgets/shops/ShopFixture.h"
#include "touch/sockets/SocketHandlerBase.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using End = ConveyorBelt::ConveyorEndBehaviour;

class ConveyorBeltTest : public ShopFixture {
protected:
    /// Points at height 3, from left to right, a unit a second.
    ConveyorBelt& SpawnBelt(const std::vector<std::pair<float, End>>& points) {
        GameObject& object = world.Spawn("belt");
        object.SetActive(false);
        auto& belt = object.AddComponent<ConveyorBelt>();
        belt.speed = 1;
        belt.itemsSocket = &SpawnSlot("goods", {0, 3.5f}, {8, 1}, &object.GetTransform());
        for (const auto& [x, end] : points) {
            auto& point = world.Spawn("point", {x, 3}, &object.GetTransform());
            belt.movementPoints.push_back({.transform = &point.GetTransform(), .conveyorEndBehaviour = end});
        }
        return belt;
    }
    Draggable& Load(ConveyorBelt& belt, float x) {
        // At the start it lies there already.
        const bool isThere = !belt.GetGameObject().IsActiveSelf();
        Draggable& thing = SpawnThing("thing", {x, 3.2f}, isThere ? &belt.itemsSocket->GetTransform() : nullptr, &tag);
        if (isThere) return thing;
        const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
        belt.itemsSocket->TryToReceive(&thing.GetGameObject(), nullptr, nullptr, &atOnce);
        return thing;
    }
    void Wake(ConveyorBelt& belt) {
        belt.GetGameObject().SetActive(true);
        world.StepFrames(2);
    }
};

TEST_F(ConveyorBeltTest, ThingsRideWhileItRunsAndTurnBackWithIt) {
    ConveyorBelt& belt = SpawnBelt({{-2, End::STOP}, {-1.9f, End::CONTINUE}, {2, End::STOP}});
    Wake(belt);
    Draggable& thing = Load(belt, -1);
    EXPECT_NEAR(PlaceOf(thing).y, 3, 0.01f) << "its foot is on the belt";
    world.Run(1);
    EXPECT_NEAR(PlaceOf(thing).x, -1, 0.01f);
    belt.ToggleConveyour();
    world.Run(0.5f);
    EXPECT_NEAR(PlaceOf(thing).x, -0.5f, 0.05f);
    belt.ToggleDirection();
    world.Run(0.3f);
    EXPECT_NEAR(PlaceOf(thing).x, -0.8f, 0.05f);
    belt.ConveyorMoveRight();  // that is where it goes already
    belt.ToggleConveyour();
    const float halfWay = PlaceOf(thing).x;
    world.Run(1);
    EXPECT_EQ(PlaceOf(thing).x, halfWay);
    belt.ConveyorMoveLeft();
    belt.ToggleConveyour();
    world.Run(4);
    EXPECT_NEAR(PlaceOf(thing).x, 2, 0.01f);
}

TEST_F(ConveyorBeltTest, WhatFallsOffIsNoLongerItsOwn) {
    ConveyorBelt& belt = SpawnBelt({{-2, End::STOP}, {-1.9f, End::CONTINUE}, {0, End::DROP}});
    belt.isOn = true;
    Draggable& thing = Load(belt, -0.5f);
    Wake(belt);
    world.Run(3);
    EXPECT_NEAR(PlaceOf(thing).y, 1, 0.1f) << "it lies on the floor";
    EXPECT_EQ(belt.itemsSocket->GetCount(), 0);
    EXPECT_TRUE(belt.conveyorElements.empty());
    ConveyorBelt& again = *Reenter(belt.GetGameObject()).GetComponent<ConveyorBelt>();
    EXPECT_TRUE(again.isOn);
    EXPECT_NEAR(PlaceOf(thing).y, 1, 0.1f);
}

TEST_F(ConveyorBeltTest, TheExitTakesWhatItCanAndTheRestFalls) {
    ConveyorBelt& belt = SpawnBelt({{-2, End::STOP}, {-1.9f, End::CONTINUE}, {0, End::RECEIVE}});
    belt.exitSocket = &SpawnSlot("exit", {5, 3});
    belt.exitSocket->maxAcceptedItems = 1;
    Wake(belt);
    Draggable &first = Load(belt, -0.2f), &second = Load(belt, -1);
    belt.ToggleConveyour();
    world.Run(3);
    EXPECT_TRUE(belt.exitSocket->HasElement(first.GetComponent<SocketHandlerBase>()));
    EXPECT_NEAR(PlaceOf(second).y, 1, 0.1f);
}

TEST_F(ConveyorBeltTest, ItGoesOnWithItsThingsAndKnowsWhereTheFirstOnesLay) {
    ConveyorBelt& belt = SpawnBelt({{-3, End::STOP}, {-2.9f, End::CONTINUE}, {3, End::STOP}});
    Load(belt, -1);
    Wake(belt);
    Load(belt, -2);
    belt.ToggleConveyour();
    world.Run(1);
    ConveyorBelt& again = *Reenter(belt.GetGameObject()).GetComponent<ConveyorBelt>();
    ASSERT_EQ(again.conveyorElements.size(), 2u);
    world.Run(1);
    EXPECT_NEAR(PlaceOf(*again.conveyorElements[0].draggable).x, 1, 0.2f);
    EXPECT_NEAR(PlaceOf(*again.conveyorElements[1].draggable).x, 0, 0.2f);
    again.ResetConveyourElements();
    EXPECT_FALSE(again.isOn);
    EXPECT_NEAR(PlaceOf(*again.conveyorElements[0].draggable).x, -1, 0.01f);
    EXPECT_NEAR(PlaceOf(*again.conveyorElements[1].draggable).x, 0, 0.2f) << "was not there at first";
}

TEST_F(ConveyorBeltTest, PointsOnOneSpotHoldNobodyUp) {
    ConveyorBelt& belt = SpawnBelt({{0, End::CONTINUE}, {0, End::CONTINUE}, {0, End::CONTINUE}});
    belt.isOn = true;
    Draggable& thing = Load(belt, 1);
    Wake(belt);
    world.Run(1);
    EXPECT_NEAR(PlaceOf(thing).x, 0, 0.01f);
}
