#include "gadgets/food/Grill.h"

#include "gadgets/food/KitchenFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class GrillTest : public KitchenFixture {
protected:
    Grill& grill = Spawn<Grill>("grill", {0, 1});
    FoodItem& bread = Spawn<FoodItem>("bread", {4, 1});
};

TEST_F(GrillTest, WhatIsPutOnLightsItAndTheSwitchPutsItOut) {
    ASSERT_TRUE(Put(bread, *grill.foodSocket));
    EXPECT_TRUE(grill.isGrillOn);
    world.Run(2);
    auto& egg = Spawn<FoodItem>("egg", {5, 1});
    ASSERT_TRUE(Put(egg, *grill.foodSocket));
    world.Run(2.1f);
    EXPECT_TRUE(bread.isCooked);
    EXPECT_FALSE(egg.isCooked);
    grill.grillSwitch->SimulateTap();
    world.Run(5);
    EXPECT_FALSE(bread.isBurned || egg.isCooked);
    grill.grillSwitch->SimulateTap();
    world.Run(2);
    Take(bread);
    world.Run(2.1f);
    EXPECT_TRUE(egg.isCooked);
    EXPECT_FALSE(bread.isBurned);
    EXPECT_TRUE(grill.isGrillOn);
}

TEST_F(GrillTest, GoesOnWhenTheRoomIsEnteredAgain) {
    ASSERT_TRUE(Put(bread, *grill.foodSocket));
    world.Run(1);
    const auto& again = *Copy(grill.GetGameObject()).GetComponent<Grill>();
    world.Run(4.2f);
    const auto* food = again.foodSocket->GetComponentInChildren<FoodItem>();
    ASSERT_TRUE(food && food != &bread);
    EXPECT_TRUE(food->isCooked);
}
