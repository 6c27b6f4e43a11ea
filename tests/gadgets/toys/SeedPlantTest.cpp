#include "gadgets/toys/SeedPlant.h"

#include "gadgets/food/KitchenFixture.h"
#include "gadgets/toys/SeedBag.h"
#include "touch/Clickable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SeedPlantTest : public KitchenFixture {
protected:
    static Socket& EarthOf(const SeedPlant& pot) { return *pot.GetComponent<Socket>(); }
    static std::vector<Draggable*> FruitsOf(const SeedPlant& pot) {
        return pot.GetTransform().GetChild(0)->GetGameObject().GetComponentsInChildren<Draggable>();
    }
    static std::string LookOf(const SeedPlant& pot) {
        const SpriteRenderer& plant = *pot.plantSpriteRenderer;
        return plant.GetSprite() && plant.GetGameObject().IsActiveSelf() ? plant.GetSprite()->GetName() : "";
    }
    void Sow(SeedPlant& pot) {
        ASSERT_TRUE(Put(tomato, EarthOf(pot)));
        world.StepFrames(2);
    }
    /// As the room is found at the next visit.
    SeedPlant& LeaveAndComeBack(SeedPlant& pot) {
        SeedPlant& copy = Copy(pot);
        Object::DestroyNow(&pot.GetGameObject());
        world.StepFrames(2);
        return copy;
    }
    void Pick(Draggable& fruit, Vector2 place) {
        const Vector2 middle = fruit.draggableCollider->GetBounds().center;
        Down(middle);
        Move(place);
        Lift(place);
    }

    SeedPlant& pot = Spawn<SeedPlant>("flower-pot", {0, 1});
    Draggable& tomato = Spawn<Draggable>("seed-tomato", {3, 1});
};

TEST_F(SeedPlantTest, GrowsLookByLookAndBearsFruit) {
    Sow(pot);
    EXPECT_EQ(LookOf(pot), "sown-seed");
    EXPECT_FALSE(tomato.GetGameObject().IsActiveSelf());
    auto& other = Spawn<Draggable>("seed-sunflower", {4, 1});
    Put(other, EarthOf(pot));
    world.Run(1);
    EXPECT_TRUE(other.GetGameObject().IsActiveSelf());
    EXPECT_EQ(EarthOf(pot).GetCount(), 1);
    world.Run(1.2f);
    EXPECT_EQ(LookOf(pot), "tomato-plant-1");
    world.Run(6);
    EXPECT_EQ(LookOf(pot), "tomato-plant-4");
    EXPECT_TRUE(pot.grown);
    EXPECT_EQ(FruitsOf(pot).size(), 5u);
}

TEST_F(SeedPlantTest, TheFruitThatWasPickedLastIsBackFirst) {
    Sow(pot);
    world.Run(9);
    const Vector2 first = PlaceOf(*FruitsOf(pot)[0]), second = PlaceOf(*FruitsOf(pot)[1]);
    Draggable& touched = *FruitsOf(pot)[0];
    Pick(*FruitsOf(pot)[1], {-4, 3});
    const auto isBack = [&](Vector2 place) {
        return std::ranges::any_of(FruitsOf(pot), [&](const Draggable* fruit) {
            return fruit->ignoreGravity && Engine::Distance(PlaceOf(*fruit), place) < 0.01f;
        });
    };
    EXPECT_FALSE(isBack(second));
    world.Run(3);
    // A mere touch is enough.
    Down(touched.draggableCollider->GetBounds().center);
    Lift(touched.draggableCollider->GetBounds().center);
    world.Run(2);
    EXPECT_FALSE(touched.GetTransform().IsBelow(pot.GetTransform()));
    EXPECT_NEAR(PlaceOf(touched).y, 1, 0.02f);
    EXPECT_EQ(FruitsOf(pot).size(), 3u);
    world.Run(5.2f);
    EXPECT_TRUE(isBack(first));
    EXPECT_FALSE(isBack(second));
    world.Run(3);
    EXPECT_TRUE(isBack(second));
    EXPECT_EQ(FruitsOf(pot).size(), 5u);
}

TEST_F(SeedPlantTest, GoesOnAtTheNextVisit) {
    Sow(pot);
    world.Run(3);
    SeedPlant* plant = &LeaveAndComeBack(pot);
    EXPECT_EQ(LookOf(*plant), "tomato-plant-1");
    world.Run(7);
    ASSERT_EQ(FruitsOf(*plant).size(), 5u);

    // Once it is grown it doesn't grow on, and what was picked is back.
    Pick(*FruitsOf(*plant)[0], {-4, 3});
    plant = &LeaveAndComeBack(*plant);
    EXPECT_EQ(FruitsOf(*plant).size(), 5u);
    plant->autoGrowFruits = false;
    Pick(*FruitsOf(*plant)[0], {-4, 3});
    plant = &LeaveAndComeBack(*plant);
    EXPECT_EQ(FruitsOf(*plant).size(), 4u);
    world.Run(10.5f);
    EXPECT_EQ(FruitsOf(*plant).size(), 5u);
    world.Run(10);
    EXPECT_EQ(FruitsOf(*plant).size(), 5u);
}

TEST_F(SeedPlantTest, ATapClearsItAlsoAtTheNextVisit) {
    Sow(pot);
    world.Run(9);
    SeedPlant& plant = LeaveAndComeBack(pot);
    auto* seed = plant.GetComponentInChildren<SeedBase>(Include::Inactive);
    ASSERT_TRUE(seed);
    plant.GetComponent<Clickable>()->SimulateTap();
    world.StepFrames(2);
    EXPECT_EQ(LookOf(plant), "");
    EXPECT_TRUE(FruitsOf(plant).empty());
    EXPECT_EQ(EarthOf(plant).GetCount(), 0);
    EXPECT_FALSE(seed->GetTransform().IsBelow(plant.GetTransform()));
    EXPECT_EQ(LookOf(LeaveAndComeBack(plant)), "");
}

TEST_F(SeedPlantTest, ABagSowsWhereNothingGrowsYet) {
    auto& bag = Spawn<SeedBag>("seed-bag", {3, 2});
    auto& thing = *bag.GetComponent<Draggable>();
    const auto hold = [&](float seconds) {
        Down(PlaceOf(thing));
        Move(PlaceOf(pot) + Vector2(0.3f, 1.1f));
        world.Run(seconds);
    };
    hold(1.5f);
    Lift(PlaceOf(thing));
    world.Run(1);
    EXPECT_FALSE(pot.hasBeenSetup);
    hold(2.5f);
    EXPECT_TRUE(pot.isGrowing);
    EXPECT_EQ(bag.usedCount, 1);
    world.Run(3);
    EXPECT_EQ(bag.usedCount, 1);
    for (int i = 0; i < 4; ++i) {
        pot.ResetPlant();
        Move({3, 3});
        world.StepFrames(3);
        Move(PlaceOf(pot) + Vector2(0.3f, 1.1f));
        world.Run(2.5f);
    }
    EXPECT_TRUE(pot.isGrowing);
    // The empty one is gone, and comes back full.
    EXPECT_FALSE(bag.GetGameObject().IsActiveSelf());
    EXPECT_EQ(bag.usedCount, 0);
}
