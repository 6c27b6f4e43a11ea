#include "touch/Zone.h"

#include <set>

#include "touch/ClickIgnorer.h"
#include "touch/DraggablePointerCast.h"
#include "touch/DraggableTransformCast.h"
#include "touch/TouchFixture.h"
#include "touch/ZoneSocketDistributor.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {
namespace {

class ZoneTest : public TouchFixture {
protected:
    Ref<SocketTag> shelfTag = &DataAsset::Make<SocketTag>("SHELF");

    Sockets::Socket& AddShelf(Zone& zone, Vector2 place) {
        auto& socket = world.Spawn<Sockets::Socket>("shelf", place, &zone.GetTransform());
        socket.zone = &zone;
        socket.tags = {shelfTag};
        socket.maxAcceptedItems = 1;
        return socket;
    }
    Sockets::DraggableSocketHandler& SpawnFittingThing(Vector2 place) {
        Draggable& thing = SpawnThing("thing", place, nullptr, shelfTag.Get());
        thing.ignoreGravity = true;
        return *thing.GetComponent<Sockets::DraggableSocketHandler>();
    }
};

TEST_F(ZoneTest, RemembersSinceWhenAThingIsThere) {
    Zone& zone = SpawnZone("zone", {5, 4}, {2, 2});
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    float stayTime = -1;
    zone.onDraggableStay.Add(&zone, [&](ZoneEventData& data, DraggableEventData&) { stayTime = data.GetStayTime(); });
    world.StepFrames();
    Carry(cup, {5, 3.5f});
    world.Run(1);
    EXPECT_NEAR(stayTime, 1.5f, 0.1f);
    Move({0, 3.5f});
    Move({5, 3.5f});
    EXPECT_LT(stayTime, 0.05f);
}

TEST_F(ZoneTest, IsFoundWhereAThingLooksForIt) {
    std::set<std::string> found;
    for (const auto& [name, place] :
         {std::pair("corner", Vector2(5.3f, 3.2f)), {"foot", {5, 3}}, {"finger", {5, 3.5f}}, {"tip", {6, 3.5f}}}) {
        Zone& zone = SpawnZone(name, place, {0.2f, 0.2f});
        zone.onDraggableStay.Add(&zone, [&, name](ZoneEventData&, DraggableEventData&) { found.insert(name); });
    }
    const std::pair<void (*)(Draggable&), std::set<std::string>> cases[] = {
        {[](Draggable&) {}, {"corner", "finger", "foot"}},
        {[](Draggable& thing) { thing.GetGameObject().AddComponent<DraggablePointerCast>(); }, {"finger"}},
        {[](Draggable& thing) { thing.GetGameObject().AddComponent<DraggableTransformCast>(); }, {"foot"}},
        {[](Draggable& thing) {
             Transform& tip = GameObject::Create("tip", &thing.GetTransform()).GetTransform();
             tip.SetLocalPosition({1, 0.5f});
             thing.GetGameObject().AddComponent<DraggableTransformCast>().targetTransform = &tip;
         },
         {"tip"}}};
    for (const auto& [prepare, expected] : cases) {
        Draggable& thing = SpawnThing("spoon", {0, 1}, &floor.GetTransform());
        prepare(thing);
        Carry(thing, {5, 3});
        found.clear();
        world.StepFrames();
        EXPECT_EQ(found, expected);
        Lift({5, 3.5f});
        Object::DestroyNow(&thing.GetGameObject());
    }
}

TEST_F(ZoneTest, MakesRecordsForThoseWithoutAFinger) {
    Zone& zone = SpawnZone("zone", {5, 4}, {2, 2});
    EXPECT_EQ(ZoneEventData::CreateZoneEventData(&zone).OverlapingColliders, std::vector{zone.zoneCollider});
    const std::vector<Ref<Collider2D>> none;
    EXPECT_TRUE(ZoneEventData::CreateZoneEventData(&zone, &none).OverlapingColliders.empty());
    EXPECT_FALSE(ZoneEventData::CreateZoneEventData(nullptr).Zone);
}

TEST_F(ZoneTest, StandsBeforeOrBehindOthers) {
    Zone &front = SpawnZone("front", {}, {1, 1}, 5), &back = SpawnZone("back", {}, {1, 1}, 1);
    EXPECT_EQ(front.CompareTo(&back), -1);
    EXPECT_EQ(back.CompareTo(&front), 1);
    EXPECT_EQ(front.CompareTo(&front), 1);
}

TEST_F(ZoneTest, HandsThingsToOneOfItsSockets) {
    using Settings = ZoneSocketDistributor::DistributeSettings;
    // Sockets from left to right; the first one of them is taken.
    const struct {
        Settings settings;
        Vector2 place;
        int socket;
    } cases[] = {
        {Settings::FirstFree, {9, 5}, 1},  {Settings::Closest, {9.5f, 5}, 3},
        {Settings::Closest, {7, 5}, 1},  // as near as the next one, but listed before it
        {Settings::Closest, {111, 5}, -1}, {Settings::Random, {9, 5}, -2},
    };
    for (const auto& [settings, place, expected] : cases) {
        auto& area = world.Spawn<BoxCollider2D>("counter");
        auto& counter = area.GetGameObject().AddComponent<ZoneSocketDistributor>();
        counter.zoneCollider = &area;
        counter.distributeSettings = settings;
        std::vector<Sockets::Socket*> sockets;
        for (float x : {4, 6, 8, 10}) sockets.push_back(&AddShelf(counter, {x, 5}));
        const auto atOnce = Sockets::ReceivingSetting::DisableTweens();
        sockets[0]->TryToReceive(&SpawnFittingThing({4, 5}), nullptr, nullptr, &atOnce);
        world.StepFrames();

        Sockets::DraggableSocketHandler& thing = SpawnFittingThing(place);
        ZoneEventData zone = ZoneEventData::CreateZoneEventData(&counter);
        DraggableEventData data{thing.draggable, place, {}};
        counter.OnDraggableDrop(zone, data);
        const auto found = std::find(sockets.begin(), sockets.end(), thing.GetCurrentSocket());
        const int index = found == sockets.end() ? -1 : static_cast<int>(found - sockets.begin());
        if (expected == -2)
            EXPECT_GT(index, 0);
        else
            EXPECT_EQ(index, expected) << place.x;
        Object::DestroyNow(&counter.GetGameObject());
    }
}

TEST_F(ZoneTest, LetsFingersThroughWhereItIsTold) {
    Draggable &basket = SpawnThing("basket", {0, 1}, &floor.GetTransform()),
              &apple = SpawnThing("apple", {0, 1}, &floor.GetTransform());
    apple.sortingGroup->SetSortingOrder(10);
    apple.shouldBlockInputBehind.Add(&apple, [](IBlocker*) { return false; });
    auto& handle = world.Spawn<BoxCollider2D>("handle", {0, 1.8f});
    handle.SetTrigger(true);
    handle.SetSize({1, 0.4f});
    auto& ignorer = apple.GetGameObject().AddComponent<ClickIgnorer>();
    ignorer.operationMode = ClickIgnorer::OperationMode::Children;
    ignorer.colliders = {&handle};
    world.StepFrames();
    EXPECT_EQ(input.GetObjectAtPosition({0, 1.3f}), &apple);
    EXPECT_EQ(input.GetObjectAtPosition({0, 1.8f}), &basket);
    ignorer.SetEnabled(false);
    EXPECT_EQ(input.GetObjectAtPosition({0, 1.8f}), &apple);
}

TEST_F(ZoneTest, ATapLeavesItAndDropsNothing) {
    Zone& zone = SpawnZone("shelf", {0, 2}, {3, 3});
    SpawnThing("cup", {0, 1});
    std::string told;
    zone.onDraggableEnter.Add(&zone, [&](ZoneEventData&, DraggableEventData&) { told += "enter "; });
    zone.onDraggableExit.Add(&zone, [&](ZoneEventData&, DraggableEventData&) { told += "exit "; });
    zone.onDraggableDrop.Add(&zone, [&](ZoneEventData&, DraggableEventData&) { told += "drop "; });
    Down({0, 1.5f});
    Lift({0, 1.5f});
    EXPECT_EQ(told, "enter exit ");
}

}  // namespace
}  // namespace Framework::Core
