#include "gadgets/food/Oven.h"

#include "gadgets/food/KitchenFixture.h"
#include "touch/Draggable.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class OvenTest : public KitchenFixture {
protected:
    Transform& stove = Spawn<SortingGroup>("stove", {0, 2}).GetTransform();
    Oven& oven = PartOf<Oven>(stove, "oven");
    Clickable& knob = PartOf<Clickable>(oven, "knob");
    bool IsLit(const Component& of) { return of.GetTransform().FindChild("heat")->GetGameObject().IsActiveSelf(); }
};

TEST_F(OvenTest, StartsWithWhatIsPutInAndRingsForThatAlone) {
    int rings = 0;
    oven.OnNormalCookEnded.Add(&oven, [&] { ++rings; });
    oven.OnOverCookEnded.Add(&oven, [&] { rings += 10; });
    auto& bread = Spawn<FoodItem>("bread", {4, 1});
    auto& egg = Spawn<FoodItem>("egg", {5, 1});
    knob.SimulateTap();
    world.StepFrames();
    EXPECT_FALSE(oven.IsOn());  // there is nothing to cook

    ASSERT_TRUE(Put(bread, *oven.ovenSocket));
    world.Run(2);
    EXPECT_TRUE(oven.IsOn() && IsLit(oven));
    Take(bread);
    ASSERT_TRUE(Put(egg, *oven.ovenSocket));
    world.Run(3);
    EXPECT_TRUE(bread.isCooked);  // it was hot enough
    EXPECT_EQ(rings, 0);
    world.Run(1.1f);
    EXPECT_EQ(rings, 1);
    world.Run(4);
    EXPECT_EQ(rings, 11);
    knob.SimulateTap();
    EXPECT_FALSE(oven.IsOn() || IsLit(oven));
}

TEST_F(OvenTest, TheDoorLeavesItAloneAndTheKnobWaitsForTheDoor) {
    auto& bread = Spawn<FoodItem>("bread", {4, 1});
    ASSERT_TRUE(Put(bread, *oven.ovenSocket));
    world.Run(1);
    knob.SimulateTap();
    const Color left = ColorOf(bread);
    oven.doorAnimator->ExecuteRevert();
    world.StepFrames(3);
    EXPECT_FALSE(oven.DoorIsClosed());
    knob.SimulateTap();
    EXPECT_FALSE(oven.IsOn());
    oven.doorAnimator->ExecuteRevert();
    world.StepFrames(4);
    EXPECT_TRUE(oven.DoorIsClosed());
    EXPECT_LT(Distance(ColorOf(bread), left), 0.001f);
    knob.SimulateTap();
    EXPECT_TRUE(oven.IsOn());
}

TEST_F(OvenTest, IsOffWhenTheRoomIsEnteredAgain) {
    auto& bread = Spawn<FoodItem>("bread", {4, 1});
    ASSERT_TRUE(Put(bread, *oven.ovenSocket));
    world.Run(1);
    bread.GetComponent<Draggable>()->DestroyMe(true);  // it may be in another room by then
    world.StepFrames();
    const auto& again = PartOf<Oven>(Copy(stove.GetGameObject()).GetTransform(), "oven");
    world.StepFrames(2);
    EXPECT_FALSE(again.IsOn() || IsLit(again));
}
