#include "touch/PlacementCollider.h"
#include "touch/TouchFixture.h"
#include "touch/TouchParts.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {
namespace {

class RespawnTest : public TouchFixture {
protected:
    RespawnTest() { rooms.name = "kitchen"; }

    /// A shelf that has room for one thing.
    Sockets::Socket& SpawnShelf(const std::string& name, Vector2 place) {
        GameObject& object = world.Spawn(name, place);
        auto& socket = object.AddComponent<Sockets::Socket>();
        socket.maxAcceptedItems = 1;
        socket.tags = {&DataAsset::Make<SocketTag>("SHELF")};
        return socket;
    }
    Draggable& SpawnHeldThing(const std::string& name, Sockets::Socket& shelf) {
        Draggable& thing =
            SpawnThing(name, PlaceOf(shelf), &shelf.GetTransform(), &DataAsset::Make<SocketTag>("SHELF"));
        shelf.HoldMe(&thing.GetGameObject());
        thing.respawnInterval = 1;
        thing.onDestroyed.Add(&thing, [this](Draggable*) { ++destroyed; });
        thing.onRespawned.Add(&thing, [this](Draggable*) { ++respawned; });
        world.Run(0.3f);
        return thing;
    }

    TestRooms& rooms = AddManager<TestRooms>();
    int destroyed = 0, respawned = 0;
};

TEST_F(RespawnTest, ComesBackToWhereItBelongs) {
    Sockets::Socket& shelf = SpawnShelf("shelf", {2, 3});
    Draggable& apple = SpawnHeldThing("apple", shelf);
    Carry(apple, {-3, 2});
    apple.DestroyMe();
    world.StepFrames(2);
    Lift({-3, 2});
    EXPECT_EQ(destroyed, 1);
    EXPECT_TRUE(apple.isRespawning);
    EXPECT_FALSE(apple.GetGameObject().IsActiveInHierarchy());
    world.Run(1.7f);
    EXPECT_EQ(respawned, 1);
    EXPECT_FALSE(apple.isRespawning);
    EXPECT_EQ(apple.GetTransform().GetParent(), &shelf.GetTransform());
    EXPECT_LT(Distance(PlaceOf(apple), {2, 3}), 0.01f);
    EXPECT_EQ(apple.GetTransform().GetChild(0)->GetLocalScale(), Vector3::one);
}

TEST_F(RespawnTest, WaitsForRoomAndMayGoElsewhere) {
    Sockets::Socket &shelf = SpawnShelf("shelf", {2, 3}), &other = SpawnShelf("other", {5, 3});
    Draggable& apple = SpawnHeldThing("apple", shelf);
    Carry(apple, {-3, 2});
    apple.DestroyMe();
    Lift({-3, 2});
    Draggable& pear = SpawnHeldThing("pear", shelf);
    world.Run(2);
    EXPECT_FALSE(apple.GetGameObject().IsActiveInHierarchy());
    ASSERT_TRUE(shelf.TryToRemove(&pear, false, false));
    EXPECT_EQ(apple.GetTransform().GetParent(), &shelf.GetTransform());

    // In a foreign room a thing comes back where it may live.
    world.Run(1);
    rooms.name = "bedroom";
    apple.alternateParentsIdentifiers.push_back(RComponent(&other));
    apple.originalParent.SetStoredComponent(&shelf);
    apple.DestroyMe();
    EXPECT_TRUE(apple.isRespawning);  // so that a save doesn't lose it
    world.Run(1.7f);
    EXPECT_TRUE(apple.GetGameObject().IsActiveInHierarchy());
}

TEST_F(RespawnTest, ABallComesBackWithoutItsSpeedAndRollsAgain) {
    Draggable& ball = SpawnThing("ball", {0, 1}, &floor.GetTransform());
    ball.SetOriginalParent(&floor);
    ball.kinematicWhenDown = false;
    ball.draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
    ball.draggableRigidbody2D->SetVelocity({2, -1});
    ball.DestroyMe();
    ball.TryToRespawn(true);
    world.Run(2);
    EXPECT_LT(Distance(PlaceOf(ball), {0, 1}), 0.05f);
    EXPECT_EQ(ball.draggableRigidbody2D->GetBodyType(), BodyType::Dynamic);
}

TEST_F(RespawnTest, WhatIsLostInItsFallComesBackToItsPlace) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    cup.SetOriginalParent(&floor);
    cup.GetTransform().SetParent(nullptr);
    cup.GetTransform().SetPosition({3, 5});
    cup.BeginFall();
    cup.DestroyMe();
    cup.TryToRespawn(true);
    world.Run(1);
    EXPECT_LT(Distance(PlaceOf(cup), {0, 1}), 0.05f);
}

TEST_F(RespawnTest, IsGoneForGoodWhenAsked) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    cup.onDestroyed.Add(&cup, [this](Draggable*) { ++destroyed; });
    const Ref<Draggable> kept = &cup;
    cup.DestroyMe(true);
    world.StepFrames();
    EXPECT_EQ(destroyed, 1);
    EXPECT_FALSE(kept);
}

TEST_F(RespawnTest, HasItsFullSizeAtOnceWhenItIsTakenOrSaved) {
    for (const bool isTaken : {true, false}) {
        Draggable& coin = SpawnThing("coin", {0, 1}, &floor.GetTransform());
        coin.SetOriginalParent(&floor);
        coin.onRespawned.Add(&coin, [this](Draggable*) { ++respawned; });
        world.StepFrames();
        coin.GetTransform().SetLocalScale({0.3f, 0.3f, 1});
        coin.DestroyMe();
        coin.TryToRespawn(true);
        world.StepFrames(3);
        const Transform& look = *coin.GetTransform().GetChild(0);
        EXPECT_LT(look.GetLocalScale().x, 1);
        const int before = respawned;
        if (isTaken) {
            CarryAndDrop(coin, {3, 1});
        } else {
            rooms.OnBeforeSave();
            BringEverythingToRest();
        }
        EXPECT_EQ(look.GetLocalScale(), Vector3::one);
        EXPECT_EQ(coin.GetTransform().GetLocalScale(), Vector3::one);
        EXPECT_TRUE(coin.draggableRigidbody2D->IsSimulated());
        EXPECT_FALSE(coin.IsFalling());
        world.Run(1);
        EXPECT_EQ(respawned, before + 1);
        Object::DestroyNow(&coin.GetGameObject());
    }
}

TEST_F(RespawnTest, HasItsFullSizeInWhatGrowsBackWithIt) {
    GameObject& bin = world.Spawn("bin", {5, 1});
    bin.GetTransform().SetLocalScale({0.9f, 0.9f, 1});
    for (const float secondsAfterBag : {-0.2f, 0.2f}) {
        Draggable& bag = SpawnThing("bag", {0, 1}, &floor.GetTransform());
        bag.SetOriginalParent(&floor);
        Sockets::Socket& pocket = SpawnShelf("pocket", {0, 1});
        pocket.GetTransform().SetParent(&bag.GetTransform());
        Draggable& duck = SpawnHeldThing("duck", pocket);
        bag.respawnInterval = 1;
        duck.respawnInterval = 1 + secondsAfterBag;
        duck.GetComponent<Sockets::DraggableSocketHandler>()->DiscardFromCurrentSocket(false);
        for (Draggable* thing : {&bag, &duck}) {
            thing->GetTransform().SetParent(&bin.GetTransform());
            thing->GetTransform().SetLocalScale({0.3f, 0.3f, 1});
            thing->DestroyMe();
        }
        world.Run(3);
        EXPECT_TRUE(duck.GetTransform().IsBelow(bag.GetTransform()));
        EXPECT_NEAR(duck.draggableCollider->GetBounds().Size().x, 1, 0.01f) << secondsAfterBag;
        Object::DestroyNow(&bag.GetGameObject());
    }
}

TEST_F(RespawnTest, NothingIsSavedHangingInTheAir) {
    Sockets::Socket& shelf = SpawnShelf("shelf", {2, 3});
    Draggable &held = SpawnHeldThing("held", shelf), &carried = SpawnThing("carried", {0, 1}, &floor.GetTransform());
    world.StepFrames();
    Carry(carried, {0, 4});
    held.draggableRigidbody2D->SetSimulated(false);
    rooms.OnBeforeSave();
    EXPECT_EQ(carried.GetTransform().GetParent(), &floor.GetTransform());
    EXPECT_TRUE(carried.draggableRigidbody2D->IsSimulated());
    EXPECT_FALSE(held.draggableRigidbody2D->IsSimulated());
}

}  // namespace
}  // namespace Framework::Core
