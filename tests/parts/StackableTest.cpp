#include "parts/CarriedThings.h"
#include "parts/DraggableStackable.h"
#include "parts/StackInSocket.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class StackableTest : public TouchFixture {
protected:
    DraggableStackable& SpawnPlate(const std::string& name, float x, Transform* parent = nullptr) {
        GameObject& object = SpawnThing(name, {x, 1}, parent).GetGameObject();
        object.SetActive(false);
        auto& plate = object.AddComponent<DraggableStackable>();
        plate.KeyTag = &kind;
        plate.addTint = true;
        object.GetTransform().GetChild(0)->GetGameObject().AddComponent<SpriteRenderer>();
        object.AddComponent<Zone>().OnReset();
        object.SetActive(true);
        return plate;
    }
    void Pile(DraggableStackable& plate, const DraggableStackable& onto) {
        CarryAndDrop(*plate.GetDraggable(), PlaceOf(onto));
        world.Run(0.5f);
    }
    static Color ColorOf(const DraggableStackable& plate) {
        return plate.GetComponentInChildren<SpriteRenderer>()->GetColor();
    }
    Framework::Core::KeyTag& kind = DataAsset::Make<Framework::Core::KeyTag>("plate");
    DraggableStackable &a = SpawnPlate("a", -6), &b = SpawnPlate("b", -2), &c = SpawnPlate("c", 2),
                       &d = SpawnPlate("d", 6);
};

TEST_F(StackableTest, ThingsOfOneKindPileUpAndComeApart) {
    world.StepFrames();
    Pile(b, a);
    ASSERT_EQ(a.GetItemInStack(), &b);
    EXPECT_NEAR(PlaceOf(b).y, 1.3f, 0.01f);
    d.stackLimit = 2;
    Pile(d, a);
    EXPECT_FALSE(b.HasItemInStack());
    CarryAndDrop(*d.GetDraggable(), {6, 1});
    d.stackLimit = 4;
    Pile(c, a);
    Pile(d, a);
    EXPECT_EQ(c.GetItemInStack(), &d);
    EXPECT_EQ(d.GetItemsInStackFromTop().size(), 4u);

    // The third is taken, and the fourth travels along.
    std::string told;
    b.OnChildRemoved.Add(&b, [&](DraggableStackable* child) { told += "b lost " + child->GetName(); });
    Down(PlaceOf(c) + Vector2(0, 0.1f));
    Move({4, 1.5f});
    world.StepFrames(15);
    Lift({4, 1.5f});
    world.Run(1);
    EXPECT_EQ(told, "b lost c");
    EXPECT_TRUE(a.IsInStack() && b.IsInStack() && !b.HasItemInStack());
    EXPECT_EQ(c.GetItemInStack(), &d);
    EXPECT_NEAR(PlaceOf(d).x, 4, 0.1f);
    CarryAndDrop(*b.GetDraggable(), {-1, 1});
    world.Run(1);
    EXPECT_FALSE(a.IsInStack() || b.IsInStack());
    EXPECT_NEAR(b.GetDraggable()->GetLowestPoint(), 1, 0.05f);
}

TEST_F(StackableTest, WhatFallsOffABrokenPlateIsInNoPile) {
    world.StepFrames();
    Pile(b, a);
    Pile(c, a);
    LetGoOfCarriedThings(a.GetGameObject());
    world.Run(1);
    EXPECT_FALSE(a.IsInStack());
    EXPECT_FALSE(b.GetStackableParent());
    EXPECT_EQ(b.GetItemInStack(), &c) << "they fall together";
    LetGoOfCarriedThings(b.GetGameObject());
    world.Run(1);
    EXPECT_FALSE(b.IsInStack());
    EXPECT_FALSE(c.IsInStack());
}

TEST_F(StackableTest, TheTopIsTintedWhileSomethingHoversOverIt) {
    world.StepFrames();
    Carry(*b.GetDraggable(), PlaceOf(a), 0);
    Carry(*c.GetDraggable(), PlaceOf(a), 1);
    EXPECT_EQ(ColorOf(a), b.stackTopColor);
    Move({5, 5}, 1);
    EXPECT_EQ(ColorOf(a), b.stackTopColor);
    BringEverythingToRest();
    EXPECT_EQ(ColorOf(a), Color::white);
    Move({5, 6}, 0);
    world.StepFrames();
    EXPECT_EQ(ColorOf(a), Color::white);
}

TEST_F(StackableTest, APileCanBeginAsOne) {
    a.editorStack = {&a, &b, &c};
    world.StepFrames();
    EXPECT_EQ(a.GetItemInStack(), &b);
    EXPECT_EQ(b.GetItemInStack(), &c);
    EXPECT_NEAR(PlaceOf(c).y, 1.6f, 0.01f);
    EXPECT_FALSE(a.firstStart);
}

TEST_F(StackableTest, ASocketCanHoldAPile) {
    auto& tag = DataAsset::Make<SocketTag>("rack");
    Zone& zone = SpawnZone("rack", {0, 4}, {2, 2});
    auto& rack = zone.GetGameObject().AddComponent<Socket>();
    rack.zone = &zone;
    rack.tags = {&tag};
    rack.receiveData.snapTransform = &rack.GetTransform();
    auto& layout = rack.GetGameObject().AddComponent<StackInSocket>();
    layout.socket = &rack;
    world.StepFrames();
    std::vector<Draggable*> books;
    for (const char* name : {"one", "two", "three"}) {
        books.push_back(&SpawnThing(name, {8, 1}, nullptr, &tag));
        world.StepFrames();
        ASSERT_TRUE(rack.TryToReceive(&books.back()->GetGameObject()));
        world.Run(1);
    }
    const auto heights = [&] { return books[2]->GetLowestPoint() - books[0]->GetLowestPoint(); };
    EXPECT_NEAR(heights(), 0.1f, 0.001f);
    EXPECT_FALSE(books[1]->draggableRigidbody2D->IsSimulated());
    rack.TryToRemove(books[2], true, false);
    EXPECT_TRUE(books[1]->draggableRigidbody2D->IsSimulated());
}
