#include "gadgets/creatures/CreaturesFixture.h"
#include "gadgets/creatures/Kr20InsectSpawner.h"
#include "rules/actions/ActionGameObjectSwap.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class InsectsTest : public CreaturesFixture {
protected:
    std::vector<Kr20Insect*> GetInsects() const { return jar->GetGameObject().GetComponentsInChildren<Kr20Insect>(); }
    Socket& GetInside() const { return PartOf<Socket>(*jar, "inside"); }
    void LetOut() {
        Tap(ButtonOf(*jar));
        world.Run(1.5f);
    }

    Kr20InsectSpawner* jar = &Spawn<Kr20InsectSpawner>("insect-jar", {0, 3});
};

TEST_F(InsectsTest, OneOfEachKindIsOut) {
    for (int tap = 0; tap < 4; ++tap) LetOut();
    ASSERT_EQ(GetInsects().size(), 2u);
    const Vector3 before = GetInsects()[0]->GetTransform().GetPosition();
    world.Run(12);
    EXPECT_NE(GetInsects()[0]->GetTransform().GetPosition(), before);

    jar = &Reenter(*jar);
    LetOut();
    EXPECT_EQ(GetInsects().size(), 2u);
    GetInsects()[0]->draggableTransformer->Revert();
    world.StepFrames(2);
    EXPECT_EQ(GetInsects().size(), 1u);
    EXPECT_EQ(GetInside().GetCount(), 1);
    LetOut();
    EXPECT_EQ(GetInsects().size(), 2u);
    EXPECT_FALSE(GetInside().ElementAt(0)->GetGameObject().IsActiveSelf());  // this is the one that flies
    world.Run(35);
    EXPECT_EQ(GetInside().GetCount(), 0);
}

TEST_F(InsectsTest, TheJarShowsWhoIsIn) {
    const auto isSeen = [&] {
        return std::pair(jar->insectsInside[0]->IsActiveSelf(), jar->insectsInside[1]->IsActiveSelf());
    };
    EXPECT_EQ(isSeen(), std::pair(true, true));
    LetOut();
    EXPECT_NE(isSeen().first, isSeen().second);
    LetOut();
    EXPECT_EQ(isSeen(), std::pair(false, false));
    GetInsects().at(0)->draggableTransformer->Revert();
    world.StepFrames(2);
    EXPECT_EQ(isSeen(), std::pair(false, false)) << "it lies there itself";
    world.Run(35);
    EXPECT_NE(isSeen().first, isSeen().second);
}

TEST_F(InsectsTest, TheNetCatches) {
    LetOut();
    world.Run(2);  // it rests
    Kr20Insect& insect = *GetInsects().at(0);
    auto& net = Spawn<Draggable>("insect-net", {-4, 1});
    Carry(net, PlaceOf(insect) - Vector2(0, 1));
    world.StepFrames(3);
    EXPECT_TRUE(GetInsects().empty());
    EXPECT_EQ(GetInside().GetCount(), 1);
    Lift(PlaceOf(net));
}

TEST_F(InsectsTest, WhatTheJarDoesNotTakeFliesOn) {
    LetOut();
    GetInside().maxAcceptedItems = 0;
    Kr20Insect& insect = *GetInsects().at(0);
    insect.draggableTransformer->Revert();
    world.StepFrames(2);
    ASSERT_EQ(GetInsects().size(), 1u);
    EXPECT_TRUE(insect.isFlying);
    EXPECT_FALSE(insect.draggableGo->IsActiveSelf());
    EXPECT_TRUE(PartOf<Transform>(insect, "flying").GetGameObject().IsActiveSelf());
}

TEST_F(InsectsTest, WithASinglePlaceItStays) {
    jar->targetDestinations.resize(1);
    LetOut();
    world.Run(40);
    EXPECT_EQ(PlaceOf(*GetInsects().at(0)), PlaceOf(*jar->targetDestinations[0]));
}
