#include "engine/core/Copy.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/core/DataAsset.h"
#include "engine/core/TestParts.h"

using namespace Tests;

class CopyTest : public testing::Test {
protected:
    CopyTest() {
        kitchen.GetTransform().SetLocalPosition({2, 1});
        GameObject& pot = GameObject::CreateTemplate("pot");
        pot.GetTransform().SetParent(&kitchen.GetTransform(), Keep::LocalPlacement);
        pot.GetTransform().SetLocalPosition({0, 1});
        pot.SetActive(false);
        pot.SetTag("Pot");
        pot.SetLayer(14);
        ToyStove& stove = kitchen.AddComponent<ToyStove>();
        stove.label = "old stove";
        stove.plate = &pot;
        stove.neighbour = &stove;
        stove.pots = {&pot, &outside, nullptr};
        stove.recipe = {"soup", {1, 2, 3}, Heat::Hot};
        stove.book = {{"tea", {5}, Heat::Cold}, {}};
        stove.tint = {0, 1, 0, 1};
        stove.touches = 7;
        stove.SetHeat(30);
        stove.OnCooked.Add(&stove, [](ToyStove*, int) {});
    }
    TestWorld world;
    GameObject& kitchen = GameObject::CreateTemplate("kitchen");
    GameObject& outside = world.Spawn("outside");
};

TEST_F(CopyTest, TakesEverythingThatIsStoredAndNothingElse) {
    ToyStove& stove = Copy(*kitchen.GetComponent<ToyStove>());
    GameObject& object = stove.GetGameObject();
    EXPECT_EQ(object.GetName(), "kitchen(Clone)");
    EXPECT_LT(object.GetInstanceId(), 0);
    ASSERT_EQ(object.GetTransform().GetChildCount(), 1);
    GameObject& pot = object.GetTransform().GetChild(0)->GetGameObject();
    EXPECT_EQ(pot.GetName(), "pot");
    EXPECT_EQ(pot.GetTag(), "Pot");
    EXPECT_EQ(pot.GetLayer(), 14);
    EXPECT_FALSE(pot.IsActiveSelf());
    EXPECT_EQ(pot.GetTransform().GetPosition(), Vector3(2, 2));

    EXPECT_EQ(stove.label, "old stove");
    EXPECT_EQ(stove.plate, &pot);
    EXPECT_EQ(stove.neighbour, &stove);
    EXPECT_EQ(stove.pots, (std::vector<Ref<GameObject>>{&pot, &outside, nullptr}));
    EXPECT_EQ(stove.recipe.minutes, (std::vector{1, 2, 3}));
    EXPECT_EQ(stove.recipe.heat, Heat::Hot);
    ASSERT_EQ(stove.book.size(), 2u);
    EXPECT_EQ(stove.book[0].dish, "tea");
    EXPECT_EQ(stove.tint, Color(0, 1, 0, 1));
    EXPECT_EQ(stove.GetDegrees(), 30);
    EXPECT_EQ(stove.touches, 0);
    EXPECT_EQ(stove.OnCooked.GetCount(), 0u);
}

TEST_F(CopyTest, StandsWhereItWasPut) {
    Transform& shelf = world.Spawn("shelf", {10, 0}).GetTransform();
    shelf.SetLocalScale({2, 2, 1});
    EXPECT_EQ(Copy(kitchen).GetTransform().GetPosition(), Vector3(2, 1));
    EXPECT_EQ(Copy(kitchen).GetScene(), world.scenes.GetActive());
    EXPECT_EQ(Copy(kitchen, shelf).GetTransform().GetPosition(), Vector3(14, 2));
    Transform& kept = Copy(kitchen, shelf, Keep::WorldPlacement).GetTransform();
    EXPECT_EQ(kept.GetPosition(), Vector3(2, 1));
    EXPECT_EQ(kept.GetWorldScale(), Vector3(1, 1, 1));
    Transform& put = Copy(kitchen, {1, 1}, Quaternion::AboutZ(90), &shelf).GetTransform();
    EXPECT_EQ(put.GetPosition(), Vector3(1, 1));
    EXPECT_NEAR(put.GetEulerAngles().z, 90, 1e-3);
    EXPECT_EQ(put.GetParent(), &shelf);
    EXPECT_FALSE(CopyAsTemplate(kitchen).GetScene().IsValid());
}

TEST_F(CopyTest, HooksRunOnceTheCopyIsComplete) {
    Diary::entries.clear();
    kitchen.AddComponent<Diary>().SetEnabled(false);
    GameObject& copy = Copy(kitchen);
    EXPECT_EQ(Diary::entries, std::vector<std::string>{"create kitchen(Clone)"});
    copy.SetActive(false);
    // A live object can be copied too, and a sleeping one gives a sleeping copy.
    EXPECT_FALSE(Copy(copy).IsActiveSelf());
    EXPECT_EQ(Diary::entries.size(), 1u);
}

TEST_F(CopyTest, AComponentCanBeCopiedAlone) {
    const auto& stove = *kitchen.GetComponent<ToyStove>();
    auto& copy = static_cast<ToyStove&>(CopyComponent(stove, outside));
    EXPECT_EQ(outside.GetComponent<ToyStove>(), &copy);
    EXPECT_EQ(copy.label, "old stove");
    EXPECT_EQ(copy.recipe.minutes, (std::vector{1, 2, 3}));
    EXPECT_EQ(copy.plate, stove.plate);
    EXPECT_EQ(copy.neighbour, &stove);
}

TEST_F(CopyTest, DataAssetsAreCopiedByThemselves) {
    PriceList& prices = DataAsset::Make<PriceList>("prices");
    prices.amounts = {3, 4};
    PriceList& copy = Copy(prices);
    EXPECT_EQ(copy.GetName(), "prices(Clone)");
    EXPECT_EQ(copy.amounts, prices.amounts);
    EXPECT_EQ(copy.born, 1);
    EXPECT_EQ(copy.total, 7);
    Object::DestroyNow(&copy);
    Object::DestroyNow(&prices);
}
