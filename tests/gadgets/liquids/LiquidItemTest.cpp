#include "gadgets/liquids/LiquidItem.h"

#include "gadgets/liquids/LiquidFixture.h"

namespace Framework::Custom {

constexpr Color kRed{1, 0, 0}, kBlue{0, 0, 1};

static Transform& LookOf(const LiquidItem& item) { return *item.GetTransform().GetChild(0); }

TEST_F(LiquidFixture, WhatIsPouredInMixes) {
    for (const int steps : {1, 100}) {
        auto& cup = Spawn<LiquidItem>("cup-mint", {3, 1});
        for (int i = 0; i < steps; ++i) EXPECT_GT(cup.ChangeAmountInternal(0.25f / steps, kRed, false), 0);
        ExpectColor(cup.GetColor(), kRed);
        for (int i = 0; i < steps; ++i) cup.ChangeAmountInternal(0.25f / steps, kBlue, false);
        ExpectColor(cup.GetColor(), {0.5f, 0, 0.5f});
        EXPECT_EQ(cup.GetPercent(), 1);

        int changes = 0;
        cup.OnBecameFull.Add(&cup, [&](LiquidItemBase*) { ++changes; });
        cup.OnBecameEmpty.Add(&cup, [&](LiquidItemBase*) { ++changes; });
        EXPECT_EQ(cup.ChangeAmountInternal(0.1f, kBlue, false), 0) << "it is full";
        EXPECT_FLOAT_EQ(cup.AddAmount(-0.1f), -0.1f);
        EXPECT_NEAR(cup.AddAmount(1), 0.1f, 1e-5f) << "only what there is room for";
        EXPECT_EQ(cup.AddAmount(-1), -0.5f);
        EXPECT_EQ(cup.AddAmount(-1), 0);
        EXPECT_EQ(changes, 2);
    }
}

TEST_F(LiquidFixture, SlowChangesAddUpAtAnyFrameRate) {
    for (const int rate : {30, 60, 120}) {
        auto& cup = Spawn<LiquidItem>("cup-mint", {3, 1});
        for (const float direction : {1.f, -1.f}) {
            cup.StartAutoChange(0.05f * direction);
            for (int i = 0; i < 5 * rate; ++i) world.Step(1.f / rate);
            EXPECT_NEAR(cup.GetAmount(), 0.25f, 0.005f) << rate << " frames a second";
            for (int i = 0; i < 6 * rate; ++i) world.Step(1.f / rate);
            EXPECT_EQ(cup.GetPercent(), direction > 0 ? 1 : 0) << rate << " frames a second";
        }
    }
}

TEST_F(LiquidFixture, ACartonFillsACupAndIsSavedUpright) {
    auto& milk = Spawn<LiquidItem>("milk", {-3, 1});
    auto& cup = Spawn<LiquidItem>("cup-glass", {2, 1});
    int starts = 0, ends = 0;
    milk.OnPourStart.Add(&milk, [&](LiquidItemBase*, Transform* to) { starts += to == &cup.GetTransform(); });
    milk.OnPourEnd.Add(&milk, [&](LiquidItemBase*, Transform* to) { ends += to == &cup.GetTransform(); });
    auto& thing = *milk.GetComponent<Draggable>();
    auto& stream = milk.pouringParticleEntity->GetTransform();

    Carry(thing, {2.2f, 1.2f});
    world.Run(1.2f);
    EXPECT_TRUE(milk.isPouring);
    EXPECT_GT(cup.GetAmount(), 0);
    EXPECT_NEAR(milk.GetAmount() + cup.GetAmount(), 2, 0.01f) << "nothing is spilt";
    EXPECT_EQ(stream.GetParent(), &cup.GetTransform());
    EXPECT_NEAR(LookOf(milk).GetLocalEulerAngles().z, 70, 1);

    const auto expectRest = [&] {
        BringToRest(milk.GetGameObject());
        EXPECT_EQ(LookOf(milk).GetLocalEulerAngles().z, 0);
        EXPECT_EQ(LookOf(milk).GetLocalPosition(), Vector3());
        EXPECT_EQ(stream.GetParent(), &LookOf(milk));
        EXPECT_EQ(ends, starts);
    };
    expectRest();
    world.Run(1);
    EXPECT_TRUE(milk.isPouring) << "it goes on";
    expectRest();
    world.Run(4);
    EXPECT_EQ(cup.GetPercent(), 1);
    EXPECT_FALSE(milk.isPouring) << "it stops by itself";
    EXPECT_TRUE(cup.topObject->IsActiveSelf());
    Lift({2.2f, 1.7f});
    EXPECT_EQ(starts, 3);
    EXPECT_EQ(ends, 3);
}

TEST_F(LiquidFixture, ItPoursIntoTheNeighbourToo) {
    auto& juice = Spawn<LiquidItem>("juice", {-3, 1});
    auto &first = Spawn<LiquidItem>("cup-glass", {2, 1}), &second = Spawn<LiquidItem>("cup-glass", {2.5f, 1});
    Carry(*juice.GetComponent<Draggable>(), {2, 1.2f});
    for (float x = 2; x < 2.9f; x += 0.05f) Move({x, 1.7f});
    world.Run(1.5f);
    EXPECT_GT(second.GetAmount(), first.GetAmount());
}

TEST_F(LiquidFixture, ItIsDrunkWhileAFingerHoldsItAtTheMouth) {
    auto& mia = Spawn("mia", {0, 1});
    auto& cup = Spawn<LiquidItem>("cup-sun", {3, 1});
    cup.AddAmount(0.5f);
    const Vector2 place = PlaceOf(*mia.socketData.mouth) - Vector2(0, 0.4f);
    Carry(*cup.GetComponent<Draggable>(), place);
    world.Run(1);
    EXPECT_TRUE(cup.isDrinking);
    EXPECT_NEAR(cup.GetAmount(), 0.2f, 0.1f);
    Lift(place);
    const float left = cup.GetAmount();
    world.Run(1);
    EXPECT_FALSE(cup.isDrinking);
    EXPECT_EQ(cup.GetAmount(), left) << "the rest stays in there";
}

}  // namespace Framework::Custom
