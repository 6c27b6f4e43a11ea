#include "gadgets/toys/Bag.h"

#include "framework/core/ComeToRest.h"
#include "gadgets/food/KitchenFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class BagTest : public KitchenFixture {
protected:
    /// A finger brings it to the bag.
    Draggable& Drop(const std::string& name, Vector2 from, float seconds = 0.5f) {
        auto& thing = Spawn<Draggable>(name, from);
        const Vector2 to(0, 1.9f);
        Down(from + Vector2(0, 0.2f));
        Move(to);
        world.StepFrames(15);  // until it is no throw any more
        Lift(to);
        world.Run(seconds);
        return thing;
    }
    void TapBag() {
        bag.GetComponent<Draggable>()->onPointerTap(UpInputData());
        world.StepFrames(2);
    }
    bool Holds(const Component& thing) const { return inside.HasElement(thing.GetComponent<SocketHandlerBase>()); }
    bool FitsIntoBin(const Component& thing) {
        return bin.CanReceive(thing.GetComponent<SocketHandlerBase>(), nullptr, nullptr, nullptr);
    }

    Bag& bag = Spawn<Bag>("bag-mint", {0, 1});
    Socket& inside = *bag.GetComponentInChildren<Socket>(Include::Inactive);
    Socket& bin = *Spawn<Transform>("bin", {8, 1}).GetComponentInChildren<Socket>();
};

TEST_F(BagTest, TakesWhatFitsWhileItIsOpen) {
    EXPECT_FALSE(Holds(Drop("carrot", {3, 1})));
    TapBag();
    EXPECT_TRUE(Holds(Drop("teddy", {-3, 1})));
    EXPECT_FALSE(Holds(Drop("umbrella", {-4, 1})));  // either way
}

TEST_F(BagTest, LongThingsStandUpright) {
    TapBag();
    const Draggable& board = Drop("skateboard", {3, 1});
    ASSERT_TRUE(Holds(board));
    EXPECT_NEAR(board.GetTransform().GetEulerAngles().z, 90, 0.1f);
    const Bounds area = board.draggableCollider->GetBounds();
    EXPECT_NEAR(area.center.x, 0, 0.3f);
    EXPECT_GT(area.Min().y, 1.4f);

    bag.forceVerticalItems = Bag::ForceVerticalItem::Never;
    EXPECT_FALSE(Holds(Drop("skateboard", {-3, 1})));
}

TEST_F(BagTest, AFullOneShakesItsThings) {
    TapBag();
    for (int i = 0; i < 3; ++i) ASSERT_TRUE(Holds(Drop("cookie", {3, 1})));
    const Transform& first = inside.ElementAt(0)->GetTransform();
    const Vector3 place = first.GetLocalPosition();
    EXPECT_FALSE(Holds(Drop("apple", {-3, 1}, 0.07f)));
    EXPECT_GT(first.GetLocalPosition().y, place.y + 0.05f);
    BringEverythingToRest();
    EXPECT_EQ(first.GetLocalPosition(), place);
}

TEST_F(BagTest, TheBinTakesItWithNothingButLitter) {
    EXPECT_TRUE(FitsIntoBin(bag));
    TapBag();
    ASSERT_TRUE(Put(Spawn<Draggable>("litter-peel", {3, 1}), inside));
    EXPECT_TRUE(FitsIntoBin(bag));
    const Component& duck = Spawn<Draggable>("duck", {3, 1});
    ASSERT_TRUE(Put(duck, inside));
    EXPECT_FALSE(FitsIntoBin(bag));
    // Nor does it when it comes closed out of a save.
    TapBag();
    const GameObject& again = Copy(bag.GetGameObject());
    world.StepFrames(2);
    EXPECT_FALSE(FitsIntoBin(again.GetTransform()));
    TapBag();
    Take(duck);
    EXPECT_TRUE(FitsIntoBin(bag));
}

TEST_F(BagTest, WhatWasInItComesBackFromTheBinAsItWas) {
    TapBag();
    auto& peel = Spawn<Draggable>("litter-peel", {3, 1});
    ASSERT_TRUE(Put(peel, inside));
    ASSERT_TRUE(Put(bag, bin));
    world.Run(2);
    EXPECT_EQ(ColorOf(peel), Color::black);
    peel.onBeforeRespawned(&peel);
    EXPECT_EQ(ColorOf(peel), Color::white);
}
