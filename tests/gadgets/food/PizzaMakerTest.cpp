#include "gadgets/food/PizzaMaker.h"

#include "engine/core/Copy.h"
#include "gadgets/common/SelfDestroyer.h"
#include "gadgets/common/SimpleSpawner.h"
#include "gadgets/food/KitchenFixture.h"
#include "rules/holders/DataHolderInt.h"
#include "touch/sockets/SocketCustomDisplay.h"

namespace Framework::Custom {

class PizzaMakerTest : public KitchenFixture {
protected:
    PizzaMaker& maker = Spawn<PizzaMaker>("pizza-oven", {0, 1});
    Oven& oven = *maker.oven;
    Draggable& dough = Spawn<Draggable>("dough", {4, 1});
    Socket& toppings = PartOf<Socket>(dough, "look/toppings");
    GameObject& pizza = dough.GetTransform().FindChild("look/pizza")->GetGameObject();

    int CountSlices() const {
        const auto foods = SceneManager::FindAllIn<FoodItem>(oven.GetScene(), Include::Inactive);
        return std::ranges::count_if(foods, [](auto* food) { return food->GetName().find("slice") != std::string::npos; });
    }
    Ref<Sprite> GetTray() { return PartOf<SpriteRenderer>(dough, "look/pizza/tray/whole").GetSprite(); }
};

TEST_F(PizzaMakerTest, ToppingsDecideWhatItBecomes) {
    const std::pair<std::vector<int>, int> cases[] = {{{}, 5},  {{8}, 5},    {{5, 2}, 1}, {{6, 1}, 3},
                                                      {{6}, 4}, {{7, 5}, 2}, {{3, 0}, 0}};
    for (const auto& [kinds, set] : cases) {
        std::vector<GameObject*> things;
        for (const int kind : kinds) {
            things.push_back(&GameObject::Create("topping", &oven.ovenSocket->GetTransform()));
            things.back()->AddComponent<Actions::DataHolderInt>().values = {kind};
        }
        EXPECT_EQ(maker.CalculatePizzaSetInt(), set);
        for (GameObject* thing : things) Object::DestroyNow(thing);
    }
}

TEST_F(PizzaMakerTest, DoughBecomesAPizzaThatIsEatenByTheSlice) {
    auto& strawberry = Spawn<FoodItem>("strawberry", {5, 1});
    ASSERT_TRUE(Put(strawberry, toppings));
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    int rings = 0;
    dough.GetComponent<FoodItem>()->OnCookingEnded.Add(&oven, [&] { ++rings; });
    world.Run(3.8f);
    EXPECT_FALSE(pizza.IsActiveSelf());
    world.Run(0.4f);
    ASSERT_TRUE(pizza.IsActiveSelf());
    EXPECT_EQ(GetTray(), Sprite::Find("pizza-fruit"));
    EXPECT_FALSE(strawberry.GetGameObject().IsActiveInHierarchy()) << "it goes back to where it came from";
    world.Run(5);
    EXPECT_EQ(rings, 0) << "it neither browns nor burns";
    EXPECT_TRUE(oven.IsOn());

    // Baked again, it stays what it is.
    oven.toggleButton->SimulateTap();
    oven.toggleButton->SimulateTap();
    world.Run(4.5f);
    EXPECT_EQ(GetTray(), Sprite::Find("pizza-fruit"));

    Take(dough);
    world.Run(1);
    const Ref<Draggable> rest = &dough;
    for (int slices = 1; slices <= 4; ++slices) {
        ASSERT_TRUE(rest) << "after " << slices - 1;
        auto* slice = PartOf<SocketCustomDisplay>(dough, "look/pizza/tray").Spawn();
        ASSERT_TRUE(slice);
        EXPECT_EQ(LookOf(*slice).GetSprite(), Sprite::Find("slice-fruit"));
        world.Run(0.2f);
    }
    EXPECT_FALSE(rest) << "nothing is left on the tray";
}

TEST_F(PizzaMakerTest, BurntDoughGivesBurntSlices) {
    dough.GetComponent<FoodItem>()->StartCooking();
    world.Run(8.5f);
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    world.Run(4.2f);
    const Color burnt = GetDayColor(PartOf<SpriteRenderer>(dough, "look/pizza/tray/whole"));
    Take(dough);
    world.Run(1);
    EXPECT_LT(Distance(ColorOf(*PartOf<SocketCustomDisplay>(dough, "look/pizza/tray").Spawn()), burnt), 0.01f);
}

TEST_F(PizzaMakerTest, NothingStaysOfWhatNobodyEats) {
    auto& strawberry = Spawn<FoodItem>("strawberry", {5, 1});
    Draggable& raw = Spawn<Draggable>("dough", {-4, 1});
    ASSERT_TRUE(Put(strawberry, PartOf<Socket>(raw, "look/toppings")));
    SelfDestroyer::Start(raw.GetGameObject(), 1);
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    world.Run(4.2f);
    EXPECT_TRUE(strawberry.GetGameObject().IsActiveInHierarchy());
    EXPECT_EQ(CountSlices(), 4) << "those of the pizza";

    Take(dough);
    auto* eaten = PartOf<SocketCustomDisplay>(dough, "look/pizza/tray").Spawn();
    ASSERT_TRUE(eaten);
    const Ref<Draggable> rest = &dough;
    SelfDestroyer::Start(dough.GetGameObject(), 1);
    world.Run(2);
    EXPECT_FALSE(rest);
    EXPECT_TRUE(eaten->IsAlive());
    EXPECT_EQ(CountSlices(), 1);
    Spawn<Draggable>("pizza-box", {-4, 1});
    EXPECT_EQ(CountSlices(), 5);
    world.Run(1802);
    EXPECT_EQ(CountSlices(), 0);
}

TEST_F(PizzaMakerTest, DoughOfOlderTownsBringsItsSlicesAlong) {
    auto& display = PartOf<SocketCustomDisplay>(dough, "look/pizza/tray");
    Object::DestroyNow(display.GetComponent<SimpleSpawner>());
    const Draggable& slice = Spawn<Draggable>("pizza-slice", {6, 1});
    for (int i = 0; i < 4; ++i) Copy(slice, display.socket->GetTransform());
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    world.Run(4.2f);
    EXPECT_EQ(display.socket->GetCount(), 4);
    Take(dough);
    EXPECT_EQ(LookOf(*display.Spawn()).GetSprite(), Sprite::Find("slice-plain"));
}

TEST_F(PizzaMakerTest, DoughThatIsTakenOutEarlyStaysDough) {
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    world.Run(2);
    Take(dough);
    world.Run(3);
    EXPECT_FALSE(pizza.IsActiveSelf());
    // The time begins anew.
    ASSERT_TRUE(Put(dough, *oven.ovenSocket));
    world.Run(3);
    EXPECT_FALSE(pizza.IsActiveSelf());
    world.Run(1.2f);
    EXPECT_TRUE(pizza.IsActiveSelf());
    EXPECT_EQ(GetTray(), Sprite::Find("pizza-plain"));
}

}  // namespace Framework::Custom
