#include "gadgets/food/Dishwasher.h"

#include "gadgets/food/KitchenFixture.h"
#include "gadgets/liquids/LiquidItem.h"

namespace Framework::Custom {

class DishwasherTest : public KitchenFixture {
protected:
    GameObject& machine = Spawn<SortingGroup>("dishwasher", {0, 1}).GetGameObject();
    Socket& rack = PartOf<Socket>(machine.GetTransform(), "lower rack");
    Clickable& door = PartOf<Clickable>(machine.GetTransform(), "door/open");
    bool IsOpen() const { return door.GetGameObject().IsActiveInHierarchy(); }
};

TEST_F(DishwasherTest, TakesDishesAndNothingElse) {
    for (const char* dish : {"china-plate", "food-tray", "cup-sun"}) {
        auto& thing = Spawn<Draggable>(dish, {4, 1});
        EXPECT_TRUE(Put(thing, rack)) << dish;
        const auto* area = thing.GetComponentInChildren<Socket>()->zone->zoneCollider.Get();
        EXPECT_EQ(rack.GetCount(), 1) << dish;
        EXPECT_FALSE(area->IsEnabled()) << "nothing can be put onto it";
        Take(thing);
        EXPECT_TRUE(area->IsEnabled()) << dish;
    }
    auto& thing = Spawn<Draggable>("ice-cup", {4, 1});
    thing.GetGameObject().SetName("vase");
    Put(thing, rack);
    EXPECT_EQ(rack.GetCount(), 0);
    EXPECT_TRUE(thing.GetComponentInChildren<Socket>()->zone->zoneCollider->IsEnabled());
}

TEST_F(DishwasherTest, NothingCanBePutOntoWhatStandsInItFromTheStart) {
    const Transform& full = Copy(*Resources::Get().Load<GameObject>("dishwasher")).GetTransform();
    const GameObject& tray = Copy(*Resources::Get().Load<GameObject>("food-tray"), *full.FindChild("lower rack"));
    world.StepFrames(2);
    EXPECT_FALSE(tray.GetComponentInChildren<Socket>()->zone->zoneCollider->IsEnabled());
}

TEST_F(DishwasherTest, ClosedItWashesAndOpensAgain) {
    auto& plate = Spawn<Draggable>("china-plate", {4, 1});
    const Ref<Draggable> leftovers = &Spawn<Draggable>("leftovers", {5, 1});
    auto& cup = Spawn<LiquidItem>("cup-sun", {6, 1});
    cup.SetAmount(0.2f);
    ASSERT_TRUE(Put(*leftovers, *plate.GetComponentInChildren<Socket>()));
    ASSERT_TRUE(Put(plate, rack) && Put(cup, rack));
    ASSERT_TRUE(IsOpen());
    door.pointerDown.Invoke();
    world.StepFrames(2);
    EXPECT_FALSE(IsOpen());
    world.Run(3.5f);
    EXPECT_FALSE(IsOpen());
    world.Run(1);
    EXPECT_TRUE(IsOpen());
    EXPECT_FALSE(leftovers);
    EXPECT_EQ(cup.GetAmount(), 0);
    EXPECT_EQ(rack.GetCount(), 2);
}

TEST_F(DishwasherTest, OpensAlsoWhenTheRoomWasLeftMeanwhile) {
    door.pointerDown.Invoke();
    world.Run(1);
    const Transform& again = Copy(machine).GetTransform();
    world.StepFrames(2);
    const GameObject& washing = again.FindChild("door/washing")->GetGameObject();
    EXPECT_TRUE(washing.IsActiveSelf());
    world.Run(4.5f);
    EXPECT_FALSE(washing.IsActiveSelf());
}

}  // namespace Framework::Custom
