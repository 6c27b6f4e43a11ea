#include <gtest/gtest.h>

#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/core/Copy.h"
#include "engine/device/DesktopDevice.h"
#include "gadgets/water/Hose.h"
#include "pets/PetBase.h"
#include "rules/actions/ActionTransform.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The town's own beach, before and after a restart.
class BeachTest : public testing::Test {
protected:
    BeachTest() { Open(); }
    void Open() {
        world = std::make_unique<TestWorld>();
        OpenTown(*world, "Beach");
        world->Run(1);
    }
    void Restart() {
        device.SendPause(true);
        world = nullptr;
        Open();
    }
    GameObject& Find(const std::string& name) const {
        GameObject* found = world->scenes.FindObject(name);
        if (!found) throw std::runtime_error("There is no " + name);
        return *found;
    }
    static void Drop(GameObject& thing, Vector2 place) {
        thing.GetTransform().SetParent(nullptr);
        thing.GetTransform().SetPosition(place);
        thing.GetComponent<Draggable>()->BeginFall();
    }
    static bool Put(GameObject& thing, GameObject& socket) {
        auto* handler = thing.GetComponent<DraggableSocketHandler>();
        handler->DiscardFromCurrentSocket(false);
        return socket.GetComponent<Socket>()->TryToReceive(handler, nullptr, nullptr, nullptr);
    }
    /// Where the bait hangs.
    GameObject& EndOf(const std::string& rod) const {
        return Find(rod).GetComponentInChildren<Socket>(Include::Inactive)->GetGameObject();
    }
    bool HasFish(const std::string& bait) const {
        return Find(bait).GetComponentInChildren<Socket>(Include::Inactive)->GetCount() > 0;
    }
    std::string GetPole(const std::string& rod) const {
        return Find(rod).GetComponentInChildren<SpriteRenderer>()->GetSprite()->GetName();
    }
    bool IsLineDown(const std::string& rod) const {
        return Find(rod).GetComponent<Framework::Actions::ActionTransform>()->IsOn();
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    std::unique_ptr<TestWorld> world;
};

TEST_F(BeachTest, ARodInItsHolderGoesOnFishingAfterARestart) {
    ASSERT_TRUE(Put(Find("bait-star"), EndOf("fishing-rod")));
    world->Run(0.8f);
    EXPECT_TRUE(IsLineDown("fishing-rod"));
    EXPECT_FALSE(HasFish("bait-star"));
    EXPECT_EQ(GetPole("fishing-rod"), "rod-mint");
    Restart();
    EXPECT_TRUE(IsLineDown("fishing-rod"));
    for (int second = 0; second < 40 && !HasFish("bait-star"); ++second) world->Run(1);
    EXPECT_TRUE(HasFish("bait-star"));
    world->Run(0.5f);
    EXPECT_FALSE(IsLineDown("fishing-rod"));
    EXPECT_EQ(GetPole("fishing-rod"), "rod-mint-bent");
    Restart();
    GameObject& fish = Find("bait-star").GetComponentsInChildren<Draggable>().back()->GetGameObject();
    fish.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(false);
    EXPECT_EQ(GetPole("fishing-rod"), "rod-mint");
}

TEST_F(BeachTest, NoFishFollowsABaitThatWasTakenOffItsLine) {
    ASSERT_TRUE(Put(Find("bait-star"), EndOf("fishing-rod")));
    world->Run(3);
    ASSERT_TRUE(Put(Find("bait-clown"), EndOf("fishing-rod")));
    Drop(Find("bait-star"), {-3.5f, 5});
    for (int second = 0; second < 40 && !HasFish("bait-clown"); ++second) world->Run(1);
    EXPECT_TRUE(HasFish("bait-clown"));
    EXPECT_FALSE(HasFish("bait-star"));
}

TEST_F(BeachTest, OnlyTheFishThatLikesTheBaitComesAndALineFromTheKayakIsSavedUp) {
    ASSERT_TRUE(Put(Find("bait-tang"), EndOf("kayak-rod")));
    world->Run(0.8f);
    EXPECT_TRUE(IsLineDown("kayak-rod"));
    Restart();
    EXPECT_FALSE(IsLineDown("kayak-rod"));
    EXPECT_NEAR(EndOf("kayak-rod").GetTransform().GetLocalPosition().y, 0.4f, 0.01f);

    GameObject& rod = Find("kayak-rod");
    ASSERT_TRUE(Put(rod, rod.GetTransform().GetParent()->GetGameObject()));
    for (int second = 0; second < 40 && !HasFish("bait-tang"); ++second) world->Run(1);
    ASSERT_TRUE(HasFish("bait-tang"));
    EXPECT_EQ(Find("bait-tang").GetComponentsInChildren<Draggable>().back()->GetName(), "fish-tang");
}

TEST_F(BeachTest, ABallFloatsAgainAfterARestartAndRollsOnLand) {
    Drop(Find("beach ball"), {-2, 5});
    world->Run(2);
    Restart();
    GameObject& ball = Find("beach ball");
    const float before = ball.GetTransform().GetPosition().y;
    world->Run(0.4f);
    EXPECT_NE(ball.GetTransform().GetPosition().y, before);
    EXPECT_NEAR(ball.GetTransform().GetPosition().y, 3.4f, 0.15f);
    Drop(ball, {8, 5});
    world->Run(1);
    EXPECT_FALSE(ball.GetComponent<Draggable>()->kinematicWhenDown);
}

TEST_F(BeachTest, ThingsComeUpInThePool) {
    // In the air, at the wall, and right above the ground.
    const std::pair<const char*, Vector2> things[] = {{"cat", {5.5f, 2}},
                                                      {"beach ball", {5, 6}},
                                                      {"kayak", {2.9f, 4.5f}},
                                                      {"cool melon", {4, 0.7f}},
                                                      {"swimming duck", {6, 1.5f}}};
    const auto expectAfloat = [&] {
        for (const auto& [name, place] : things)
            EXPECT_NEAR(Find(name).GetComponent<Draggable>()->GetLowestPoint(), 2.8f, 0.2f) << name;
        EXPECT_GT(Find("kayak").GetComponent<Draggable>()->draggableCollider->GetBounds().Min().x, 2.7f);
    };
    Copy(*Resources::Get().Load<GameObject>("cat"), {8, 4}, {}, &Find("floor").GetTransform()).SetName("cat");
    for (const auto& [name, place] : things) Drop(Find(name), place);
    world->Run(6);
    expectAfloat();
    Restart();
    world->Run(2);
    expectAfloat();
}

TEST_F(BeachTest, WhatAFingerHeldWhenTheAppEndedFalls) {
    GameObject& duck = Find("swimming duck");
    auto* thing = duck.GetComponent<Draggable>();
    thing->PointerDown(duck.GetTransform().GetPosition(), 0, 0);
    thing->PointerDrag({8, 5}, 0, {1, 1});
    duck.GetTransform().SetPosition({8, 5});
    Restart();
    world->Run(2);
    EXPECT_GT(Find("swimming duck").GetTransform().GetPosition().y, 3.4f);
    EXPECT_NE(Find("swimming duck").GetTransform().GetParent()->GetName(), "water");
}

TEST_F(BeachTest, AnimalsStandAsLongAsTheyFloat) {
    GameObject& cat = Copy(*Resources::Get().Load<GameObject>("cat"), {-2, 5}, {}, &Find("water").GetTransform());
    cat.GetComponent<Draggable>()->BeginFall();
    for (int second = 0; second < 90; ++second) {
        world->Run(1);
        ASSERT_EQ(cat.GetComponent<PetBase>()->GetCurrentState(), StateType::Standing) << second;
        ASSERT_NEAR(cat.GetTransform().GetPosition().x, -2, 0.01f) << second;
    }
    EXPECT_FALSE(cat.GetTransform().GetChild(0)->GetChild(0)->GetGameObject().IsActiveSelf()) << "its shadow";
}

TEST_F(BeachTest, TheHoseIsWhereItWasLeft) {
    const auto isKept = [&] { return world->scenes.FindFirst<Hose>()->snapToSocketOnStart; };
    EXPECT_TRUE(isKept());
    Restart();
    EXPECT_TRUE(isKept());
    auto* end = world->scenes.FindFirst<Hose>()->lineStartEnd.lineEnd->GetComponent<Clickable>();
    end->PointerDown({}, 0, 0);
    end->GetTransform().SetPosition({2, 5});
    world->Run(0.5f);
    end->PointerUp({2, 5}, 0, 0, false);
    Restart();
    EXPECT_FALSE(isKept());
}
