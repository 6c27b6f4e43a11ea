#include "gadgets/food/KitchenFixture.h"
#include "gadgets/machines/RecyclingMachine.h"
#include "gadgets/machines/RecyclingManufacture.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class RecyclingTest : public KitchenFixture {
protected:
    static std::string NameOf(Socket& socket) {
        return socket.GetCount() ? socket.ElementAt(0)->GetName() : std::string();
    }
    static bool IsThere(std::string_view name) { return World::Get().scenes.FindObject(std::string(name)) != nullptr; }
    Draggable& SpawnRubbish(const std::string& name = "rubbish-bottle") {
        auto& piece = Spawn<Draggable>(name, {3, 1});
        piece.destroyForever = true;  // as those from the box
        return piece;
    }
    void Bring(RecyclingManufacture& bench, const std::string& tool) {
        DraggableEventData data = DraggableEventData::CreateDraggableEventData(&Spawn<Draggable>(tool, {4, 1}));
        ZoneEventData zone;
        bench.toolsZone->OnDraggableEnter(zone, data);
        world.Run(1.1f);
    }
};

TEST_F(RecyclingTest, TheMonsterMakesToysOfWhatItKnows) {
    auto& monster = Spawn<RecyclingMachine>("recycler", {0, 1});
    Socket &mouth = *monster.recyclableItemsSocket, &belly = *monster.socketToSpawn;
    const Ref<Draggable> bottle = &SpawnRubbish();
    ASSERT_TRUE(Put(*bottle, mouth));
    world.Run(0.5f);
    EXPECT_EQ(NameOf(belly), "recycled-train(Clone)");
    EXPECT_TRUE(bottle);
    world.Run(2);
    EXPECT_FALSE(bottle);

    // It spits out the rest, and what it has made before.
    for (const char* name : {"apple", "toy-rings", "toy-snail", "toy-top", "toy-whale", "recycled-car"}) {
        SCOPED_TRACE(name);
        const Ref<Draggable> thing = &Spawn<Draggable>(name, {3, 1});
        Put(*thing, mouth);
        world.Run(2);
        EXPECT_EQ(mouth.GetCount() + belly.GetCount(), 0);
        ASSERT_TRUE(thing && thing->GetGameObject().IsActiveInHierarchy());
        EXPECT_EQ(thing->GetTransform().GetLocalScale(), Vector3::one);
    }
}

TEST_F(RecyclingTest, WhatIsTakenOutOfItsMouthIsNotSwallowed) {
    auto& monster = Spawn<RecyclingMachine>("recycler", {0, 1});
    const Ref<Draggable> bottle = &SpawnRubbish();
    ASSERT_TRUE(Put(*bottle, *monster.recyclableItemsSocket));
    world.Run(0.3f);
    Take(*bottle);
    world.Run(3);
    EXPECT_TRUE(bottle && bottle->GetGameObject().IsActiveInHierarchy());
}

TEST_F(RecyclingTest, TheToolsOnACardMakeItsToy) {
    auto& bench = *Spawn<Transform>("work-bench", {0, 1}).GetComponentInChildren<RecyclingManufacture>();
    const Ref<Draggable> bottle = &SpawnRubbish();
    Bring(bench, "scissors");  // there is nothing to work on yet
    ASSERT_TRUE(Put(*bottle, *bench.recyclablesSocket));
    Bring(bench, "hammer");
    Bring(bench, "hammer");
    Bring(bench, "saw");  // no card has these two
    world.Run(4);
    EXPECT_TRUE(bottle);
    Bring(bench, "glue");
    Bring(bench, "scissors");
    Bring(bench, "hammer");  // too late to change anything
    EXPECT_FALSE(IsThere("bottle-rocket(Clone)"));
    world.Run(2);
    EXPECT_TRUE(IsThere("bottle-rocket(Clone)"));
    EXPECT_FALSE(bottle);
    EXPECT_EQ(bench.recyclablesSocket->GetCount(), 0);
}

TEST_F(RecyclingTest, NoToyIsMadeOfWhatIsTakenAway) {
    auto& bench = *Spawn<Transform>("work-bench", {0, 1}).GetComponentInChildren<RecyclingManufacture>();
    const Ref<Draggable> bottle = &SpawnRubbish();
    ASSERT_TRUE(Put(*bottle, *bench.recyclablesSocket));
    Bring(bench, "glue");
    Bring(bench, "scissors");
    Take(*bottle);
    world.Run(4);
    EXPECT_TRUE(bottle);
    EXPECT_FALSE(IsThere("bottle-rocket(Clone)"));

    // Nothing is made of things that nobody knows.
    ASSERT_TRUE(Put(Spawn<Draggable>("litter-peel", {3, 1}), *bench.recyclablesSocket));
    Bring(bench, "glue");
    Bring(bench, "scissors");
    world.Run(4);
    EXPECT_EQ(bench.recyclablesSocket->GetCount(), 1);
    EXPECT_FALSE(IsThere("bottle-rocket(Clone)"));
}
