#include "gadgets/food/BurgerMaking.h"

#include "gadgets/food/KitchenFixture.h"

namespace Framework::Custom {

class BurgerMakingTest : public KitchenFixture {
protected:
    GameObject& bench = Spawn<SortingGroup>("burger-bench", {0, 1}).GetGameObject();
    Socket& board = PartOf<Socket>(bench.GetTransform(), "board");
    Draggable& bun = Spawn<Draggable>("bun-bottom", {4, 1});
    Socket& fillings = PartOf<Socket>(bun, "fillings");

    static bool IsBurger(const Component& bun, const char* look) {
        return bun.GetComponent<FoodItem>()->IsEnabled() && LookOf(bun).GetSprite() == Sprite::Find(look);
    }
    static bool CanBeTaken(const Draggable& thing) { return thing.draggableCollider->IsEnabled(); }
};

TEST_F(BurgerMakingTest, ABunWithOneFillingBecomesItsBurger) {
    ASSERT_TRUE(Put(bun, board));
    EXPECT_FALSE(CanBeTaken(bun));
    const Ref<Draggable> top = &Spawn<Draggable>("bun-top", {7, 1});
    ASSERT_TRUE(Put(*top, fillings));
    world.Run(0.5f);
    EXPECT_TRUE(top && !CanBeTaken(bun)) << "there is nothing in it yet";
    Take(*top);

    auto& lettuce = Spawn<Draggable>("lettuce-leaf", {6, 1});
    ASSERT_TRUE(Put(lettuce, fillings));
    auto& patty = Spawn<Draggable>("patty", {5, 1});
    Put(patty, fillings);
    world.Run(0.5f);
    EXPECT_EQ(fillings.GetCount(), 1) << "fillings lie on each other, not side by side";
    ASSERT_TRUE(Put(*top, fillings));
    world.Run(0.5f);
    EXPECT_TRUE(IsBurger(bun, "lettuce-burger"));
    EXPECT_FALSE(top || lettuce.GetGameObject().IsActiveSelf());
    EXPECT_TRUE(CanBeTaken(bun) && board.GetCount() == 1);
    Take(bun);
    EXPECT_FALSE(Put(bun, board)) << "it would be kept there for good";
}

TEST_F(BurgerMakingTest, FingersPileUpFillings) {
    ASSERT_TRUE(Put(bun, board));
    auto& cheese = Spawn<Draggable>("cheese-slice", {6, 1});
    auto& patty = Spawn<Draggable>("patty", {5, 1});
    world.StepFrames(5);
    for (Draggable* filling : {&patty, &cheese}) {
        const Vector2 grip(0, 0.1f), place = PlaceOf(bun) + Vector2(0, 0.25f);
        Down(PlaceOf(*filling) + grip);
        Move(place);
        world.StepFrames(15);
        Lift(place);
        world.Run(0.5f);
    }
    EXPECT_EQ(fillings.GetCount(), 1);
    ASSERT_TRUE(cheese.GetTransform().IsBelow(patty.GetTransform()));
    ASSERT_TRUE(Put(Spawn<Draggable>("bun-top", {7, 1}), fillings));
    EXPECT_TRUE(IsBurger(bun, "burger-0"));

    // Saved at this moment, it has nothing lying on it.
    BringToRest(bench);
    EXPECT_FALSE(patty.GetGameObject().IsActiveSelf() || cheese.GetGameObject().IsActiveSelf());
}

TEST_F(BurgerMakingTest, ABurgerIsFinishedAfterTheRoomWasLeft) {
    ASSERT_TRUE(Put(bun, board));
    ASSERT_TRUE(Put(Spawn<Draggable>("patty", {5, 1}), fillings));
    const Socket& again = PartOf<Socket>(Copy(bench).GetTransform(), "board");
    world.StepFrames(2);
    auto& sameBun = *again.GetComponentInChildren<Draggable>();
    ASSERT_TRUE(Put(Spawn<Draggable>("bun-top", {7, 1}), PartOf<Socket>(sameBun, "fillings")));
    world.Run(0.5f);
    EXPECT_TRUE(IsBurger(sameBun, "patty-burger") && CanBeTaken(sameBun));
    EXPECT_FALSE(IsBurger(bun, "patty-burger"));
}

}  // namespace Framework::Custom
