#include "gadgets/food/KitchenFixture.h"

#include "engine/graphics/SpriteRenderer.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/conditions/RawConditions.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketHandlerBase.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class FoodItemTest : public KitchenFixture {
protected:
    static std::string LooksLike(const Component& food) { return LookOf(food).GetSprite()->GetName(); }
};

TEST_F(FoodItemTest, IsEatenBiteByBiteAndGrowsAgain) {
    Socket& mouth = SpawnPlace({"CHARACTER_MOUTH"}, {0, 3});
    auto& apple = Spawn<FoodItem>("apple", {3, 1});
    int bites = 0, meals = 0;
    apple.OnConsuming.Add(&apple, [&] { ++bites; });
    apple.OnConsumed.Add(&apple, [&] { ++meals; });
    apple.StartCooking();
    world.Run(2);
    ASSERT_TRUE(Put(apple, mouth));
    world.Run(0.2f);
    EXPECT_EQ(bites, 0);
    world.Run(0.1f);
    EXPECT_EQ(bites, 1);
    EXPECT_EQ(LooksLike(apple), "apple-1");
    world.Run(0.5f);
    EXPECT_EQ(bites, 2);
    EXPECT_FALSE(apple.IsFull());

    // Taken away it stays as it is, and the next bite takes its time.
    Take(apple);
    world.Run(2);
    EXPECT_EQ(LooksLike(apple), "apple-2");
    ASSERT_TRUE(Put(apple, mouth));
    world.Run(0.45f);
    EXPECT_EQ(bites, 2);
    world.Run(0.15f);
    EXPECT_EQ(bites, 3);
    EXPECT_EQ(meals, 0);
    world.Run(0.5f);
    EXPECT_EQ(meals, 1);
    EXPECT_FALSE(apple.GetGameObject().IsActiveSelf());
    EXPECT_EQ(mouth.GetCount(), 0);

    // It was browning when it was eaten.
    apple.GetComponent<Draggable>()->TryToRespawn(true);
    world.Run(5);
    EXPECT_TRUE(apple.IsFull());
    EXPECT_FALSE(apple.isCooked);
    EXPECT_EQ(LooksLike(apple), "apple");
    EXPECT_LT(Distance(ColorOf(apple), Color::white), 0.01f);
}

TEST_F(FoodItemTest, WarmSoupIsEatenTooAndTheNextBowlIsCold) {
    auto& soup = Spawn<FoodItem>("soup", {3, 1});
    const GameObject& steaming = PartOf<SpriteRenderer>(soup, "look/hot").GetGameObject();
    soup.GetComponent<Framework::Actions::ActionGameObjectSwap>()->Execute();
    world.Run(0.1f);
    ASSERT_TRUE(steaming.IsActiveSelf());
    ASSERT_TRUE(Put(soup, SpawnPlace({"CHARACTER_MOUTH"}, {0, 3})));
    world.Run(0.5f);
    EXPECT_EQ(PartOf<SpriteRenderer>(soup, "look/rest").GetSprite(), Sprite::Find("soup-1"));
    world.Run(2);
    EXPECT_FALSE(soup.GetGameObject().IsActiveSelf());
    soup.GetComponent<Draggable>()->TryToRespawn(true);
    world.Run(1);
    EXPECT_TRUE(soup.GetGameObject().IsActiveSelf());
    EXPECT_FALSE(steaming.IsActiveSelf());
}

TEST_F(FoodItemTest, BrownsBurnsAndStaysAsItIsLeft) {
    auto& bread = Spawn<FoodItem>("bread", {0, 1});
    std::string told;
    bread.OnCookingEnded.Add(&bread, [&] { told += "cooked "; });
    bread.OnOvercooked.Add(&bread, [&] { told += "burnt "; });
    bread.StartCooking();
    world.Run(2);
    bread.StartCooking();  // something else came onto the grill
    world.Run(2.1f);
    EXPECT_EQ(told, "cooked ");
    world.Run(2);
    bread.StopCooking();
    const Color left = ColorOf(bread);
    EXPECT_GT(Distance(left, bread.overcookTint), 0.1f);
    world.Run(6);
    EXPECT_LT(Distance(ColorOf(bread), left), 0.001f);
    EXPECT_FALSE(bread.isBurned);

    bread.StartCooking();
    world.Run(4.1f);
    EXPECT_EQ(told, "cooked burnt ");
    EXPECT_LT(Distance(ColorOf(bread), bread.overcookTint), 0.01f);
}

TEST_F(FoodItemTest, SweetsKeepTheirOwnColour) {
    auto& sweet = Spawn<FoodItem>("sweet-sun", {2, 1});
    const Color own = ColorOf(sweet);
    sweet.StartCooking();
    world.Run(3);
    EXPECT_GT(Distance(ColorOf(sweet), own), 0.1f);
    sweet.GetComponent<Draggable>()->DestroyMe();
    sweet.GetComponent<Draggable>()->TryToRespawn(true);
    world.Run(5);
    EXPECT_LT(Distance(ColorOf(sweet), own), 0.01f);
    EXPECT_FALSE(sweet.isCooked);
}

TEST_F(FoodItemTest, WhatBelongsOnAPlateIsEatenThere) {
    Socket& mouth = SpawnPlace({"CHARACTER_MOUTH"}, {0, 3});
    Socket& plate = SpawnPlace({"KITCHEN_PLATE"}, {4, 3});
    auto& cake = Spawn<FoodItem>("cake", {2, 1});
    cake.isPlated = true;
    ASSERT_TRUE(Put(cake, mouth));
    world.Run(3);
    EXPECT_TRUE(cake.IsFull());
    Take(cake);

    ASSERT_TRUE(Put(cake, plate));
    world.StepFrames();
    EXPECT_FALSE(cake.GetComponent<Draggable>()->IsEnabled());
    cake.Discard();
    EXPECT_EQ(plate.GetCount(), 1);
    plate.TryToRemove(cake.GetComponent<SocketHandlerBase>(), true, false);  // it broke
    EXPECT_TRUE(cake.GetComponent<Draggable>()->IsEnabled());
}

TEST_F(FoodItemTest, ToppingsMoveWithEachBiteAndAreGoneWhenItComesBack) {
    auto& ketchup = *Resources::Get().Load<KeyTag>("BLOCK");
    auto& bread = Spawn<FoodItem>("bread", {0, 1});
    auto& drop = GameObject::Create("ketchup", &bread.GetTransform()).AddComponent<SpriteRenderer>();
    drop.SetEnabled(false);
    bread.condiments.push_back({&ketchup, &drop, Color::white, {{{0, 0.3f}}, {{-0.1f, 0.2f}, {0.5f, 1}}}});
    bread.EnableCondiment(&ketchup);
    EXPECT_TRUE(bread.HasShownCondiment());
    EXPECT_EQ(Vector2(drop.GetTransform().GetLocalPosition()), Vector2(0, 0.3f));
    ASSERT_TRUE(Put(bread, SpawnPlace({"CHARACTER_MOUTH"}, {0, 3})));
    world.Run(0.3f);
    EXPECT_EQ(Vector2(drop.GetTransform().GetLocalPosition()), Vector2(-0.1f, 0.2f));
    EXPECT_EQ(drop.GetTransform().GetLocalScale(), Vector3(0.5f, 1, 1));
    world.Run(2);
    bread.GetComponent<Draggable>()->TryToRespawn(true);
    world.Run(2);
    EXPECT_FALSE(bread.HasShownCondiment());
}

TEST_F(FoodItemTest, AnswersConditions) {
    auto& bread = Spawn<FoodItem>("bread", {0, 1});
    bread.isCooked = true;
    for (const auto& [words, holds] :
         std::initializer_list<std::pair<const char*, bool>>{{"is_fooditem is x", true},
                                                             {"food_full is x", true},
                                                             {"food_cooked is x", true},
                                                             {"food_burned is x", false},
                                                             {"food_plated is_not x", true},
                                                             {"food_condimented is x", false}})
        EXPECT_EQ(
            Framework::Actions::RawConditions::Check(nullptr, &bread.GetGameObject(), "target " + std::string(words)),
            holds)
            << words;
}
