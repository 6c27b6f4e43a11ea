/*
 * Checks when spawners make a copy of their template, which template they choose, and how long a
 * copy lasts, along with a container that fills up over time. A fixture prepares a spawner that is
 * still asleep, the test adjusts it, and Wake sets it going. Most cases then play with two
 * conditions, the time since the last copy and whether the place is empty. The runs are chosen to
 * fall clearly before or after the limits in question.
 */
#include "engine/core/Copy.h"
#include "gadgets/common/ConstantSimpleSpawner.h"
#include "gadgets/common/SelfDestroyer.h"
#include "gadgets/common/SimpleContainer.h"
#include "gadgets/common/SimpleSpawner.h"
#include "touch/Clickable.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class SpawnerTest : public TouchFixture {
protected:
    /// A template that can be carried.
    GameObject& MakeTemplate(const std::string& name) {
        GameObject& thing = SpawnThing(name, {0, 0}).GetGameObject();
        // The original has served once it has been copied and is destroyed, so that no extra sweet
        // lies about in the world. The name is set on the copy because the order test reads it
        // from what is spawned.
        GameObject& copy = CopyAsTemplate(thing);
        copy.SetName(name);
        Object::DestroyNow(&thing);
        return copy;
    }
    // The spawner is handed out switched off. Fields and listeners must be set before Wake, since
    // some spawners make their first copy as soon as they are on.
    template <class T = SimpleSpawner>
    T& MakeSpawner() {
        GameObject& object = world.Spawn("spawner", {3, 3});
        object.SetActive(false);
        auto& spawner = object.AddComponent<T>();
        spawner.item = &MakeTemplate("sweet");
        spawner.spawnTransform = &world.Spawn("place", {3, 3}).GetTransform();
        spawner.beginFallAfter = false;
        return spawner;
    }
    template <class T>
    void Wake(T& spawner) {
        spawner.GetGameObject().SetActive(true);
        world.StepFrames();
    }
};

TEST_F(SpawnerTest, ACopyComesOnlyNowAndThenIntoAnEmptyPlace) {
    SimpleSpawner& spawner = MakeSpawner();
    Wake(spawner);
    spawner.SpawnItem();
    GameObject* first = spawner.GetLastSpawned();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->GetTransform().GetParent(), spawner.spawnTransform);
    CarryAndDrop(*first->GetComponent<Draggable>(), {-4, 1});
    spawner.SpawnItem();
    // The first copy has been carried away, so the place is empty and just the waiting time holds
    // the spawner back. Eleven seconds later the same call succeeds.
    EXPECT_EQ(spawner.GetLastSpawned(), first) << "too soon";
    world.Run(11);
    spawner.SpawnItem();
    EXPECT_NE(spawner.GetLastSpawned(), first);
    first = spawner.GetLastSpawned();
    // Now the time has passed again but the second copy was left where it is, which is the other
    // reason to refuse.
    world.Run(11);
    spawner.SpawnItem();
    EXPECT_EQ(spawner.GetLastSpawned(), first) << "the place is full";
}

TEST_F(SpawnerTest, TemplatesComeInTheirOrder) {
    SimpleSpawner& spawner = MakeSpawner();
    // Neither time nor a full place may hold back the calls here, as they all come within one
    // frame.
    spawner.spawnTimeLimit = 0;
    spawner.onlySpawnInEmptyTransforms = false;
    spawner.itemOrderSpawnOptions = SimpleSpawner::IndexSpawnOptions::InOrderAscending;
    for (const char* name : {"a", "b", "c"}) spawner.items.push_back(&MakeTemplate(name));
    Wake(spawner);
    std::string came;
    spawner.OnItemSpawned.Add(&spawner, [&](GameObject* copy) { came += copy->GetName()[0]; });
    for (int i = 0; i < 3; ++i) spawner.SpawnItem();
    spawner.itemOrderSpawnOptions = SimpleSpawner::IndexSpawnOptions::Custom;
    spawner.SpawnItem(0);
    // Counting up begins after the last index, which starts at 0, so the order is 1, 2 and around
    // to 0. The final a is the one asked for by index.
    EXPECT_EQ(came, "bcca");
    spawner.SpawnItem(5);
    EXPECT_TRUE(world.TakeLog(" Index 5 out of range. Max available items to spawn: 3"));

    came.clear();
    // The index is reached through the type's field table, as loading would set it.
    auto& last = *static_cast<int*>(TypeOf<SimpleSpawner>().FindField("lastSpawnedIndex")->At(&spawner));
    for (const auto order :
         {SimpleSpawner::IndexSpawnOptions::InOrderAscending, SimpleSpawner::IndexSpawnOptions::InOrderDescending}) {
        spawner.itemOrderSpawnOptions = order;
        for (const int damaged : {-7, 7}) {
            last = damaged;  // from a damaged save
            spawner.SpawnItem();
        }
    }
    // In either order an index far below the range gives the first template and one far above
    // gives the last, so no call reads outside the list.
    EXPECT_EQ(came, "acac");
}

TEST_F(SpawnerTest, ADispenserIsNeverEmptyForLong) {
    auto& dispenser = MakeSpawner<ConstantSimpleSpawner>();
    Wake(dispenser);
    GameObject* first = dispenser.GetLastSpawned();
    ASSERT_TRUE(first);
    CarryAndDrop(*first->GetComponent<Draggable>(), {-4, 1});
    // A copy that has been taken no longer counts as the dispenser's own, even before its
    // successor appears.
    EXPECT_FALSE(dispenser.GetLastSpawned());
    world.Run(10);
    EXPECT_TRUE(dispenser.GetLastSpawned());
    // When the room is entered again the one that waits is known.
    Object::DestroyNow(&dispenser);
    // This dispenser is given no template, so the copy it reports can only be the one still lying
    // at the old place.
    auto& next = world.Spawn("spawner").AddComponent<ConstantSimpleSpawner>();
    next.spawnTransform = &world.scenes.FindObject("place")->GetTransform();
    world.StepFrames();
    EXPECT_TRUE(next.GetLastSpawned());
}

TEST_F(SpawnerTest, CopiesThatComeByThemselvesAreNeverLeftOut) {
    auto& rain = MakeSpawner<ConstantSimpleSpawner>();
    rain.spawnOptions = ConstantSimpleSpawner::SpawnOptions::AutoSpawn;
    rain.onlySpawnInEmptyTransforms = false;
    rain.spawnTimeLimit = 0.7f;
    int count = 0;
    rain.OnItemSpawned.Add(&rain, [&](GameObject*) { ++count; });
    Wake(rain);
    world.Run(8);
    // Eight seconds hold eleven whole intervals of 0.7. The lower bound allows for one that slips
    // because time moves in frames.
    EXPECT_GE(count, 10);
    EXPECT_LE(count, 11);
}

TEST_F(SpawnerTest, WhatNobodyTakesIsReplacedOnceItHasVanished) {
    auto& dispenser = MakeSpawner<ConstantSimpleSpawner>();
    dispenser.destroyAfterSeconds = 20;
    Wake(dispenser);
    // A Ref turns false when its object is destroyed, so it can be asked afterwards, which a plain
    // pointer could not.
    const Ref<GameObject> first = dispenser.GetLastSpawned();
    ASSERT_TRUE(first);
    // The copy vanishes after 20 seconds, and the rest of the run gives the dispenser time to
    // notice and fill the place again.
    world.Run(22);
    EXPECT_FALSE(first);
    ASSERT_TRUE(dispenser.GetLastSpawned());
    EXPECT_EQ(dispenser.GetLastSpawned()->GetTransform().GetParent(), dispenser.spawnTransform);
}

TEST_F(SpawnerTest, WhatHasWaitedLongDoesNotVanishAsSoonAsItIsTaken) {
    auto& dispenser = MakeSpawner<ConstantSimpleSpawner>();
    dispenser.destroyAfterSeconds = 20;
    Wake(dispenser);
    // Two seconds remain of the copy's 20 when it is taken. The count has to start afresh then: 17
    // seconds later it is still there, and 22 seconds later it is gone.
    world.Run(18);
    const Ref<GameObject> sweet = dispenser.GetLastSpawned();
    CarryAndDrop(*sweet->GetComponent<Draggable>(), {-4, 1});
    world.Run(17);
    EXPECT_TRUE(sweet);
    world.Run(5);
    EXPECT_FALSE(sweet);
}

TEST_F(SpawnerTest, TheFingerThatPressesHoldsTheCopy) {
    SimpleSpawner& spawner = MakeSpawner();
    // With no place to appear at, the copy goes to the finger that caused it.
    spawner.spawnTransform = nullptr;
    spawner.generateInPointer = true;
    auto& area = spawner.GetGameObject().AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    auto& button = spawner.GetGameObject().AddComponent<Clickable>();
    button.clickableCollider = &area;
    spawner.GetGameObject().SetLayer(Layers::Zone);
    button.onPointerDown.Add(&spawner, [&](DownInputData) { spawner.SpawnItem(); });
    Wake(spawner);
    Down({3, 3});
    Move({0, 4});
    world.StepFrames(5);
    ASSERT_TRUE(spawner.GetLastSpawned());
    // The press was at x = 3. The copy is now near 0, so it belongs to the finger and follows it
    // without a second touch.
    EXPECT_NEAR(spawner.GetLastSpawned()->GetTransform().GetPosition().x, 0, 0.1f);
}

TEST_F(SpawnerTest, CopiesEndByThemselvesButNotWhatTheyCarry) {
    auto& tag = DataAsset::Make<SocketTag>("dish");
    Draggable &plate = SpawnThing("plate", {0, 1}), &apple = SpawnThing("apple", {5, 1}, nullptr, &tag);
    GameObject& dish = GameObject::Create("dish", &plate.GetTransform());
    dish.SetActive(false);
    dish.GetTransform().SetLocalPosition({0, 0.6f, 0});
    auto& socket = dish.AddComponent<Socket>();
    socket.zone = &dish.AddComponent<Zone>();
    socket.tags = {&tag};
    dish.SetActive(true);
    ASSERT_TRUE(socket.TryToReceive(&apple.GetGameObject()));
    world.StepFrames();
    const Ref<Draggable> gone = &plate;
    SelfDestroyer::Start(plate.GetGameObject(), 3);
    Carry(plate, {2, 3});
    // Longer than the 3 seconds given to the plate, which must outlive them as long as it is held.
    world.Run(4);
    EXPECT_TRUE(gone) << "not out of the hand";
    Lift({2, 3});
    world.Run(6);
    EXPECT_FALSE(gone);
    EXPECT_TRUE(apple.IsAlive());
    // The apple is neither destroyed along with the dish nor left believing it is in a socket. It
    // falls and comes to rest at a height of 1.
    EXPECT_FALSE(apple.GetComponent<SocketHandlerBase>()->InSocket());
    EXPECT_NEAR(apple.GetLowestPoint(), 1, 0.05f);
}

TEST(SimpleContainer, FillsUpBetweenItsBounds) {
    TestWorld world;
    Object& listener = world.Spawn("listener");
    SimpleContainer tank;
    tank.maximum = 10;
    int full = 0;
    tank.OnFull.Add(&listener, [&] { ++full; });
    // More than fits is cut to the maximum of 10, and reaching it tells the listener once.
    tank.SetCurrent(12);
    EXPECT_EQ(tank.current, 10);
    EXPECT_EQ(full, 1);
    tank.SetCurrent(2.5f);
    EXPECT_EQ(tank.GetPercent(), 0.25f);
    // This long wait comes before refilling is set up. None of it may be credited later, or the
    // tank would be full at the first update.
    world.Run(600);
    tank.refillAmount = 1;
    tank.refillPeriod = 2;
    for (int i = 0; i < 30 * 5; ++i, world.StepFrames()) tank.Update();
    // Five seconds at thirty frames hold two whole periods of 2, so 2.5 grows by 1 twice.
    EXPECT_EQ(tank.current, 4.5f);
}
