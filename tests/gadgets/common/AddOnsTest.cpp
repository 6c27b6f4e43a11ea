#include "gadgets/common/DraggableLookAt.h"
#include "gadgets/common/DraggablePairFinder.h"
#include "gadgets/common/DraggableSlideOnCollider.h"
#include "touch/Clickable.h"
#include "touch/TouchFixture.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// Small components beside a carried thing.
class AddOnsTest : public TouchFixture {
protected:
    Socket& SpawnSocket(const std::string& name, Vector2 place, SocketTag& tag, Transform* parent = nullptr) {
        Zone& zone = SpawnZone(name, place, {1.5f, 1.5f});
        zone.GetGameObject().SetActive(false);
        if (parent) zone.GetTransform().SetParent(parent);
        auto& socket = zone.GetGameObject().AddComponent<Socket>();
        socket.zone = &zone;
        socket.tags = {&tag};
        socket.receiveData.snapTransform = &socket.GetTransform();
        zone.GetGameObject().SetActive(true);
        return socket;
    }
    /// In two steps: it looks the way that it went.
    void Bring(Draggable& thing, Vector2 place) {
        Down(PlaceOf(thing) + Vector2(0, 0.5f));
        Move((PlaceOf(thing) + place) / 2 + Vector2(0, 0.5f));
        Move(place + Vector2(0, 0.5f));
        world.StepFrames(15);
        Lift(place);
    }
    SocketTag& tag = DataAsset::Make<SocketTag>("tray");
};

TEST_F(AddOnsTest, ABoardRollsOnToTheEndOfTheFloor) {
    SpawnTable("shelf", {6, 4}, 3);
    GameObject& ground = SpawnTable("ground", {0, 2}, 10).GetGameObject();
    ground.SetLayer(Layers::Floor);
    Draggable& thing = SpawnThing("board", {-3, 2});
    auto& board = thing.GetGameObject().AddComponent<DraggableSlideOnCollider>();
    board.detection = &world.Spawn("front", {-2.5f, 2}, &board.GetTransform()).GetTransform();
    world.StepFrames();
    Bring(thing, {6, 4});
    world.StepFrames(10);
    EXPECT_FALSE(board.IsSliding()) << "not on a shelf";

    Bring(thing, {0, 2});
    EXPECT_TRUE(board.IsSliding() && board.IsGoingLeft());
    Bring(thing, {1, 2});
    EXPECT_TRUE(board.IsSliding() && !board.IsGoingLeft());
    const float start = PlaceOf(board).x;
    world.StepFrames(10);
    EXPECT_NEAR(PlaceOf(board).x - start, 0.5f, 0.051f);
    world.Run(5);
    EXPECT_FALSE(board.IsSliding());
    EXPECT_NEAR(PlaceOf(*board.detection).x, 5, 0.11f);
    // One without a front goes as far as its middle, and is silent there, too.
    const Ref<Transform> front = std::exchange(board.detection, nullptr);
    Bring(thing, {2, 2});
    world.Run(5);
    EXPECT_FALSE(board.IsSliding());
    board.detection = front;
    // It lands below a finger, which then takes it along.
    const Vector2 grip = PlaceOf(thing) + Vector2(0, 0.5f);
    Down(grip);
    board.StartSlide();
    Move(grip + Vector2(-1, 1));
    EXPECT_FALSE(board.IsSliding());
    Lift(grip + Vector2(-1, 1));

    Bring(thing, {0, 2});
    BringEverythingToRest();
    EXPECT_FALSE(board.IsSliding());

    // It stopped behind something that can't be carried away.
    Zone& bus = SpawnZone("bus", PlaceOf(board) + Vector2(0.3f, 0.5f), {2, 2}, 30000);
    auto& horn = bus.GetGameObject().AddComponent<Clickable>();
    horn.clickableCollider = bus.zoneCollider;
    horn.sortingGroup = bus.GetComponent<SortingGroup>();
    horn.sortingGroup->SetSortingLayerId(SortingLayers::Draggable);
    world.Run(1);
    EXPECT_LT(thing.draggableCollider->GetBounds().Max().x, bus.zoneCollider->GetBounds().Min().x + 0.01f);
}

TEST_F(AddOnsTest, PartnersMeetOnOneTray) {
    Draggable& tray = SpawnThing("tray", {0, 1});
    Socket &left = SpawnSocket("left", {-1, 2}, tag, &tray.GetTransform()),
           &right = SpawnSocket("right", {1, 2}, tag, &tray.GetTransform());
    auto& kind = DataAsset::Make<KeyTag>("shoe");
    const auto spawn = [&](const char* name) -> DraggablePairFinder& {
        auto& finder = SpawnThing(name, {6, 1}, nullptr, &tag).GetGameObject().AddComponent<DraggablePairFinder>();
        finder.triggeringSocketTags = finder.searchedSocketTags = {&tag};
        finder.identifierKeyTag = &kind;
        return finder;
    };
    DraggablePairFinder &a = spawn("a"), &b = spawn("b");
    std::string told;
    a.OnPairFound.Add(&a, [&](Transform* partner) { told += "found " + partner->GetName(); });
    a.OnPairLost.Add(&a, [&](Transform* partner) { told += ", lost " + partner->GetName(); });
    left.TryToReceive(&a.GetGameObject());
    world.Run(0.5f);
    EXPECT_FALSE(a.foundPair);
    right.TryToReceive(&b.GetGameObject());
    world.Run(0.5f);
    EXPECT_TRUE(a.foundPair == &b && b.foundPair == &a);
    right.TryToRemove(&b.GetGameObject(), true, false);
    EXPECT_TRUE(!a.foundPair && !b.foundPair);
    EXPECT_EQ(told, "found b, lost b");
}

TEST_F(AddOnsTest, ACanTipsTowardsTheFlower) {
    Socket& flower = SpawnSocket("flower", {3, 2}, tag);
    Draggable& can = SpawnThing("can", {-3, 1}, nullptr, &tag);
    can.GetComponent<SocketHandlerBase>()->tagData[0].hoverOnly = true;
    auto& look = can.GetGameObject().AddComponent<DraggableLookAt>();
    Transform& picture = *can.GetTransform().GetChild(0);
    world.StepFrames();
    Carry(can, {3, 2.4f});
    for (int i = 0; i < 30; ++i) Move({2.9f, 2.9f + 0.1f * static_cast<float>(i % 2)});
    EXPECT_NEAR(picture.GetEulerAngles().z, 280, 10) << "the flower is below";
    BringEverythingToRest();
    EXPECT_EQ(picture.GetEulerAngles().z, 0);
    EXPECT_EQ(picture.GetLocalScale(), Vector3::one);
    Lift({3, 2.4f});
    EXPECT_EQ(flower.GetCount(), 0);
    EXPECT_TRUE(look.IsEnabled());
}
