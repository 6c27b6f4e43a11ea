#include "touch/Draggable.h"

#include "engine/graphics/Screen.h"
#include "engine/physics/PhysicsWorld.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/Clickable.h"
#include "touch/TouchFixture.h"
#include "touch/TouchParts.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core {
namespace {

using Steps = std::vector<std::string>;

class DraggableTest : public TouchFixture {
protected:
    std::function<void(ZoneEventData&, DraggableEventData&)> Note(std::string what) {
        return [this, what](ZoneEventData&, DraggableEventData&) { steps.push_back(what); };
    }
    void Listen(Zone& zone) {
        const std::string name = zone.GetName() + " ";
        zone.onDraggableEnter.Add(&zone, Note(name + "enter"));
        zone.onDraggableExit.Add(&zone, Note(name + "exit"));
        zone.onDraggableDrop.Add(&zone, Note(name + "drop"));
    }
    Steps Take() { return std::exchange(steps, {}); }
    /// A unit wide and high, in front of what stands there.
    void SpawnButton(float x) {
        GameObject& object = world.Spawn("button", {x, 2.5f});
        object.AddComponent<BoxCollider2D>().SetTrigger(true);
        object.AddComponent<SortingGroup>().SetSortingLayerId(SortingLayers::Draggable);
        object.AddComponent<Clickable>().OnReset();
    }

    Steps steps;
};

TEST_F(DraggableTest, FollowsTheFingerInFrontOfEverythingAndKeepsItsDistance) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    world.StepFrames(2);
    Down({0.2f, 1.6f});
    // Small moves add up.
    Move({0.209f, 1.6f});
    Move({0.218f, 1.6f});
    EXPECT_FALSE(cup.WasDragged());
    EXPECT_EQ(cup.GetTransform().GetParent(), &floor.GetTransform());
    Move({0.227f, 1.6f});
    EXPECT_TRUE(cup.WasDragged());
    EXPECT_EQ(cup.GetTransform().GetParent(), nullptr);

    Move({3, 4});
    EXPECT_LT(Distance(PlaceOf(cup), {2.8f, 3.4f}), 0.01f);  // in the very frame
    EXPECT_EQ(cup.sortingGroup->GetSortingLayerId(), SortingLayers::Draggable);
    EXPECT_EQ(cup.sortingGroup->GetSortingOrder(), 32000);
    Lift({3, 4});
    EXPECT_EQ(cup.sortingGroup->GetSortingLayerId(), SortingLayers::Interactive);
}

TEST_F(DraggableTest, LettingGoOfWhatAMenuHandedOverIsNoTap) {
    Draggable& mia = SpawnThing("mia", {0, 1}, &floor.GetTransform());
    int taps = 0;
    mia.onPointerTap.Add(&mia, [&](UpInputData) { ++taps; });
    world.StepFrames();
    mia.skipNextTap = true;
    for (const int expected : {0, 1}) {
        Down({0, 1.5f});
        Lift({0, 1.5f});
        EXPECT_EQ(taps, expected);
        world.Run(0.3f);
    }
}

TEST_F(DraggableTest, CanBeCarriedAboveTheFinger) {
    const Screen before = Screen::Get();
    Screen::Get().SetSize({1600, 1200});
    Screen::Get().dotsPerInch = 400;
    Draggable& spoon = SpawnThing("spoon", {0, 1}, &floor.GetTransform());
    spoon.yOffsetInHand = 1;
    world.StepFrames();
    Carry(spoon, {2, 3});
    // Its foot was half a unit below the finger; now it is two thirds above it.
    EXPECT_LT(Distance(PlaceOf(spoon), {2, 3 + 0.5f + 2.f / 3}), 0.01f);
    Screen::Get() = before;
}

TEST_F(DraggableTest, FallsLandsAndRestsWhereItIsLetGoInTheAir) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    PlacementCollider& table = SpawnTable("table", {4, 2}, 3);
    int landings = 0;
    cup.OnFellDown.Add(&cup, [&](const Collision2D&, DraggableBase*) { ++landings; });
    const struct {
        const char* where;
        Vector2 place;
        PlacementCollider& surface;
        float height;
    } cases[] = {
        {"over the table", {4, 4}, table, 2},
        {"beside it", {0, 4}, floor, 1},
        {"below the room", {-3, -2}, floor, 1},
    };
    for (const auto& [where, place, surface, height] : cases) {
        SCOPED_TRACE(where);
        landings = 0;
        CarryAndDrop(cup, place);
        world.Run(2);
        EXPECT_EQ(landings, 1);
        EXPECT_EQ(cup.GetTransform().GetParent(), &surface.GetTransform());
        EXPECT_NEAR(PlaceOf(cup).y, height, 0.02f);
        EXPECT_EQ(cup.draggableRigidbody2D->GetBodyType(), BodyType::Kinematic);
        EXPECT_TRUE(cup.ignoredColliders.empty());
    }
}

TEST_F(DraggableTest, IsSetDownOnWhatIsUnderIt) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    PlacementCollider& table = SpawnTable("table", {4, 2}, 3);
    PlacementCollider* placedOn = nullptr;
    cup.OnPlacedOnGround.Add(&cup, [&](PlacementCollider* surface) { placedOn = surface; });
    CarryAndDrop(cup, {4, 2.05f});
    EXPECT_EQ(placedOn, &table);
    world.Run(1);
    EXPECT_NEAR(PlaceOf(cup).y, 2.05f, 0.01f);  // it stays exactly there

    // Another thing is in the way: it falls behind that one, and through its table.
    Draggable& ball = SpawnThing("ball", {0, 1}, &floor.GetTransform());
    placedOn = nullptr;
    bool isInAir = false;
    ball.OnDroppedInAir.Add(&ball, [&](DraggableBase*) { isInAir = true; });
    CarryAndDrop(ball, {4, 2.4f});
    EXPECT_TRUE(isInAir);
    world.Run(1);
    EXPECT_TRUE(ball.GetTransform().IsBelow(table.GetTransform()));
    EXPECT_NEAR(PlaceOf(ball).y, 2, 0.02f);
}

TEST_F(DraggableTest, StandsOnSmallThingsAlsoWhenItsPlaceIsHighAboveItsFoot) {
    PlacementCollider& block = SpawnTable("block", {3, 2}, 2);
    block.GetTransform().SetLocalScale({0.8f, 0.8f, 1});
    Draggable& brush = SpawnThing("brush", {0, 1.75f}, &floor.GetTransform());
    brush.supportCollider->SetOffset({0, -0.7f});
    Carry(brush, {3, 2.75f});
    Lift({3, 3.25f});
    world.Run(0.5f);
    EXPECT_TRUE(brush.GetTransform().IsBelow(block.GetTransform()));
    EXPECT_NEAR(brush.supportCollider->GetBounds().center.y, 2.05f, 0.01f);
}

TEST_F(DraggableTest, SlidesOutFromBehindAButtonAndNotBehindTheNextOne) {
    SpawnTable("table", {4, 2}, 8);
    SpawnButton(4);
    for (const float end : {3.f, 5.f}) {
        Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
        CarryAndDrop(cup, {3.9f, 2.05f});
        world.Run(1);
        EXPECT_NEAR(PlaceOf(cup).x, end, 0.01f);
        Object::Destroy(&cup.GetGameObject());
        SpawnButton(3);
    }
}

TEST_F(DraggableTest, StaysOnWhatIsCarriedAwayWhileItSlidesOutFromBehindAButton) {
    Draggable &tray = SpawnThing("tray", {4, 1}, &floor.GetTransform()),
              &cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    SpawnTable("top", {4, 2}, 4).GetTransform().SetParent(&tray.GetTransform());
    SpawnButton(4);
    CarryAndDrop(cup, {3.9f, 2.05f});
    ASSERT_TRUE(cup.GetTransform().IsBelow(tray.GetTransform()));
    Carry(tray, {-4, 1});
    world.Run(1);
    EXPECT_NEAR(PlaceOf(cup).x - PlaceOf(tray).x, -1, 0.01f);
}

TEST_F(DraggableTest, FallsWithWhatStandsOnItButNotAfterWhatIsTakenAway) {
    Draggable &chair = SpawnThing("chair", {0, 1}, &floor.GetTransform()),
              &teddy = SpawnThing("teddy", {3, 1}, &floor.GetTransform());
    PlacementCollider& seat = SpawnEdge("seat", {0, 2}, 1);
    seat.GetTransform().SetParent(&chair.GetTransform());
    world.StepFrames();
    CarryAndDrop(teddy, {0, 3});
    world.Run(1);
    ASSERT_EQ(teddy.GetTransform().GetParent(), &seat.GetTransform());
    CarryAndDrop(chair, {2, 4});
    world.Run(2);
    EXPECT_LT(Distance(PlaceOf(chair), {2, 1}), 0.02f);
    EXPECT_LT(Distance(PlaceOf(teddy), {2, 2}), 0.02f);

    // The teddy is on its way to the seat when the chair goes.
    CarryAndDrop(teddy, {2, 5});
    Carry(chair, {-4, 3});
    world.Run(2);
    EXPECT_LT(Distance(PlaceOf(teddy), {2, 1}), 0.02f);
    EXPECT_EQ(teddy.GetTransform().GetParent(), &floor.GetTransform());
}

TEST_F(DraggableTest, LandsOnTheFloorBetweenTheThingsOnATable) {
    Draggable &stool = SpawnThing("stool", {0, 1}, &floor.GetTransform()),
              &apple = SpawnThing("apple", {4, 1}, &floor.GetTransform());
    PlacementCollider& table = SpawnTable("table", {4, 2}, 3);
    SpawnEdge("seat", {0, 2.2f}, 1).GetTransform().SetParent(&stool.GetTransform());
    world.StepFrames();
    CarryAndDrop(apple, {4, 2});
    // Its seat is above the table, its foot below.
    CarryAndDrop(stool, {4, 1.6f});
    world.Run(1);
    EXPECT_NEAR(PlaceOf(stool).y, 1, 0.02f);
    EXPECT_EQ(apple.GetTransform().GetParent(), &table.GetTransform());
}

TEST_F(DraggableTest, FallsFromTheEndOfABoardUnlessItsMiddleStandsThere) {
    PlacementCollider& board = SpawnTable("board", {4, 3}, 2);
    Draggable& pot = SpawnThing("pot", {0, 1}, &floor.GetTransform());
    for (const auto& [x, ground] : {std::pair(2.95f, &floor), std::pair(3.05f, &board)})
        for (const float height : {3.f, 4.f}) {
            world.StepFrames();
            CarryAndDrop(pot, {x, height});
            world.Run(1);
            EXPECT_EQ(pot.GetTransform().GetParent(), &ground->GetTransform()) << x << " " << height;
        }
}

TEST_F(DraggableTest, StepsUpOntoTheFloorWhenItIsLetGoBelow) {
    GameObject& lawn = world.Spawn("lawn", {4, 0});
    lawn.SetLayer(Layers::Floor);
    auto& area = lawn.AddComponent<BoxCollider2D>();
    area.SetTrigger(true);
    area.SetSize({3, 2.1f});
    area.SetOffset({0, 1.05f});
    lawn.AddComponent<EdgeCollider2D>().SetPoints({{-1.5f, 0.35f}, {1.5f, 0.35f}});
    lawn.AddComponent<PlacementCollider>();
    Draggable& ball = SpawnThing("ball", {0, 1}, &floor.GetTransform());
    CarryAndDrop(ball, {4, -0.2f});
    for (int frame = 0; frame < 60; ++frame) {
        EXPECT_LT(PlaceOf(ball).y, 0.7f);
        world.StepFrames();
    }
    EXPECT_NEAR(PlaceOf(ball).y, 0.35f, 0.02f);
    EXPECT_EQ(ball.GetTransform().GetParent(), &lawn.GetTransform());
}

TEST_F(DraggableTest, StaysWhereItIsWhenAFingerOnlyRestsOnIt) {
    Draggable &mia = SpawnThing("mia", {0, 1.4f}, &floor.GetTransform()),
              &balloon = SpawnThing("balloon", {2, 4}, &floor.GetTransform());
    SpawnThing("ball", {0.5f, 1}, &floor.GetTransform());
    balloon.ignoreGravity = true;
    world.StepFrames();
    Down({-0.4f, 2.2f});
    world.Run(0.5f);
    Lift({-0.4f, 2.2f});
    world.Run(1);
    EXPECT_EQ(PlaceOf(mia), Vector2(0, 1.4f));

    // A door makes everything heavy that is held in it.
    Carry(balloon, {3, 4});
    balloon.draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
    Lift({3, 4});
    world.Run(1);
    EXPECT_EQ(PlaceOf(balloon), Vector2(3, 4));
}

TEST_F(DraggableTest, AFlickThrowsItUpwardsOnly) {
    const struct {
        Vector2 way;
        Vector2 speed;  // after one step of the physical world: force * 0.02
    } cases[] = {{{0, 0.3f}, {0, 22.5f * 0.02f}}, {{0, -0.3f}, {}}, {{0, 0.1f}, {}}};
    for (const auto& [way, speed] : cases) {
        Draggable& ball = SpawnThing("ball", {0, 1}, &floor.GetTransform());
        world.StepFrames();
        Carry(ball, {0, 4});
        ball.smoothedDelta = way;
        ball.PointerUp(PlaceOf(ball), 0, 0, false);
        PhysicsWorld& physics = World::Get().GetSystem<PhysicsWorld>();
        physics.gravity = {};
        world.Step(0.02f);
        EXPECT_LT(Distance(ball.draggableRigidbody2D->GetVelocity(), speed), 0.02f) << way.y;
        physics.gravity = {0, -9.81f};
        Lift({0, 4});
        Object::DestroyNow(&ball.GetGameObject());
    }
}

TEST_F(DraggableTest, TellsATapAndNoneWhileItCoolsDown) {
    Draggable& bell = SpawnThing("bell", {0, 1}, &floor.GetTransform());
    bell.onPointerTap.Add(&bell, [&](UpInputData) { steps.push_back("tap"); });
    bell.onPointerUp.Add(&bell, [&](UpInputData data) { steps.push_back(data.isTap ? "up after tap" : "up"); });
    world.StepFrames();
    Down({0, 1.5f});
    Lift({0, 1.5f});
    EXPECT_EQ(Take(), (Steps{"tap", "up after tap"}));
    Down({0, 1.5f});
    Lift({0, 1.5f});
    EXPECT_EQ(Take(), (Steps{"up after tap"}));
    world.Run(0.3f);
    Down({0, 1.5f});
    world.Run(0.3f);
    Lift({0, 1.5f});
    EXPECT_EQ(Take(), (Steps{"up"}));
}

class DraggableInARoomTest : public DraggableTest {
protected:
    TestRooms& rooms = AddManager<TestRooms>();
};

TEST_F(DraggableInARoomTest, MovesTheViewFromItsEdgeWhenItIsHeldButNotWhenItIsTapped) {
    const float edge = CalculateMainCameraBounds().Max().x;
    Draggable& bell = SpawnThing("bell", {edge - 0.3f, 1}, &floor.GetTransform());
    bell.onPointerTap.Add(&bell, [&](UpInputData) { steps.push_back("tap"); });
    world.StepFrames();
    Down({edge - 0.2f, 1.5f});
    world.StepFrames(2);
    EXPECT_EQ(rooms.cameraX, 0);
    Lift({edge - 0.2f, 1.5f});
    EXPECT_EQ(Take(), (Steps{"tap"}));

    Down({edge - 0.2f, 1.5f});
    world.Run(0.3f);
    EXPECT_GT(rooms.cameraX, 0);
}

TEST_F(DraggableInARoomTest, IsThrownOutOfTheViewOnlyWhereThatCanFollow) {
    const Rect view = CalculateMainCameraBounds();
    for (const bool isLocked : {false, true}) {
        rooms.isSlideDisabled = isLocked;
        for (const float side : {-1.f, 1.f})
            for (const float start : {0.f, 2.f, 100.f}) {
                Draggable& can = SpawnThing("can", {0, 1}, &floor.GetTransform());
                world.StepFrames();
                Carry(can, {side * start, 6});
                can.smoothedDelta = {side * 2, 1};
                can.PointerUp(PlaceOf(can), 0, 0, false);
                world.Run(3.5f);
                EXPECT_EQ(view.Contains(can.draggableCollider->GetBounds().center), isLocked) << side * start;
                EXPECT_GT(PlaceOf(can).x * side, 3);  // but thrown it is
                Lift({side * start, 6});
                Object::DestroyNow(&can.GetGameObject());
            }
    }
}

TEST_F(DraggableInARoomTest, StaysAboveTheRoomAsLongAsItCanBeSeenThere) {
    rooms.area = {-10, 0, 20, 3};
    Draggable& ball = SpawnThing("ball", {0, 5}, &floor.GetTransform());
    world.StepFrames();
    ball.EndUpInRoom();
    EXPECT_EQ(PlaceOf(ball), Vector2(0, 5));
    camera.GetTransform().SetPosition({0, -5, -10});
    ball.EndUpInRoom();
    EXPECT_LT(PlaceOf(ball).y, 3);
}

TEST_F(DraggableInARoomTest, WhatFloatsIsLetGoWhereItCanBeSeenWithoutTheMenu) {
    rooms.area = {-10, 0, 20, 7.68f};
    Draggable& balloon = SpawnThing("balloon", {0, 3}, &floor.GetTransform());
    balloon.ignoreGravity = true;
    rooms.viewOffset = {0, -3};
    camera.GetTransform().SetPosition({0, 0.84f, -10});
    world.StepFrames();
    CarryAndDrop(balloon, {0, -2});
    EXPECT_NEAR(PlaceOf(balloon).y, 0, 0.01f);
    // Whatever else has brought it out of the room.
    balloon.GetTransform().SetY(-4);
    world.Run(5);
    EXPECT_GE(PlaceOf(balloon).y, 0);
}

TEST_F(DraggableInARoomTest, WhatFloatsWhereOnlyAJourneyLeadsComesBack) {
    rooms.area = {-10, 0, 20, 16};
    SpawnTable("upper floor", {6, 9}, 2);
    Draggable &far = SpawnThing("far", {55, 3}), &high = SpawnThing("high", {0, 12}),
              &upstairs = SpawnThing("upstairs", {6, 12});
    for (Draggable* kite : {&far, &high, &upstairs}) kite->ignoreGravity = true;
    // As the room opens.
    world.StepFrames();
    const float view = CalculateMainCameraBounds().Max().y;
    EXPECT_TRUE(rooms.area.Contains(PlaceOf(far)));
    EXPECT_LT(PlaceOf(high).y, view);
    EXPECT_EQ(PlaceOf(upstairs), Vector2(6, 12));
    // On the way.
    camera.GetTransform().SetPosition({0, 12, -10});
    world.StepFrames();
    CarryAndDrop(high, {0, 12});
    world.Run(6);
    EXPECT_EQ(PlaceOf(high).y, 12);
    camera.GetTransform().SetPosition({0, 3.84f, -10});
    world.Run(2);
    EXPECT_LT(PlaceOf(high).y, view);
}

TEST_F(DraggableInARoomTest, WhoIsThrownOutOfASocketAndFallsComesBack) {
    rooms.area = {-10, 0, 20, 7.68f};
    auto& tag = DataAsset::Make<SocketTag>("SEAT");
    auto& seat = world.Spawn<Sockets::Socket>("seat", {2, 3});
    seat.tags = {&tag};
    Draggable& doll = SpawnThing("doll", {2, 3}, &seat.GetTransform(), &tag);
    seat.HoldMe(&doll.GetGameObject());
    doll.EndUpInRoom();
    EXPECT_EQ(PlaceOf(doll), Vector2(2, 3));
    ASSERT_TRUE(seat.TryToRemove(doll.GetComponent<Sockets::SocketHandlerBase>(), true, false));
    doll.GetTransform().SetParent(&seat.GetTransform());
    doll.GetTransform().SetPosition({2, -20, 0});
    doll.EndUpInRoom();
    world.Run(2);
    EXPECT_NEAR(PlaceOf(doll).y, 1, 0.01f);
}

TEST_F(DraggableTest, TellsZonesFromFrontToBack) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    for (int order : {1, 2, 3}) Listen(SpawnZone("zone" + std::to_string(order), {5.f + order, 4}, {2, 2}, order));
    cup.onZoneEnter.Add(&cup, Note("cup enter"));
    cup.onZoneDrop.Add(&cup, Note("cup drop"));
    world.StepFrames();
    Carry(cup, {5, 3.5f});
    EXPECT_EQ(Take(), (Steps{"zone1 enter", "cup enter"}));
    Move({6, 4});
    Move({7, 4});
    EXPECT_EQ(Take(), (Steps{"zone2 enter", "cup enter", "zone3 enter", "cup enter"}));
    Lift({7, 4});
    EXPECT_EQ(Take(), (Steps{"zone3 exit", "cup drop", "zone3 drop", "zone2 exit", "cup drop", "zone2 drop",
                             "zone1 exit", "cup drop", "zone1 drop"}));

    // A finger that is taken away drops nothing.
    world.Run(1);
    Carry(cup, {5, 3.5f});
    Take();
    input.DropInput(&cup);
    world.StepFrames();
    EXPECT_EQ(Take(), (Steps{"zone1 exit"}));
    EXPECT_FALSE(cup.IsInHand());
    Lift({7, 4});
}

TEST_F(DraggableTest, StaysInTheHandWhileTheRoomIsSaved) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    world.StepFrames();
    int landings = 0;
    cup.OnFellDown.Add(&cup, [&](const Collision2D&, DraggableBase*) { ++landings; });
    Down({0, 1.5f});
    Move({1, 1.7f});
    cup.BeginFall();  // as it is saved
    cup.draggableRigidbody2D->SetSimulated(true);
    cup.draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
    world.Run(1);
    EXPECT_FALSE(cup.IsFalling());
    EXPECT_EQ(cup.GetTransform().GetParent(), nullptr);
    EXPECT_EQ(landings, 0);
    Lift({1, 1.7f});
    world.Run(2);
    EXPECT_FALSE(cup.IsFalling());
    EXPECT_EQ(cup.GetTransform().GetParent(), &floor.GetTransform());
}

TEST_F(DraggableTest, BelongsToTheLaterOfTwoFingers) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    world.StepFrames();
    Down({-0.3f, 1.5f}, 1);  // a resting hand
    Down({0.3f, 1.5f}, 2);
    Move({0.4f, 1.5f}, 2);
    for (float x = 0.5f; x < 3; x += 0.5f) {
        Move({x, 2}, 2);
        Move({-0.3f, 1.5f + x / 100}, 1);  // trembles
        EXPECT_NEAR(PlaceOf(cup).x, x - 0.3f, 0.01f);
    }
    Lift({-0.3f, 1.5f}, 1);
    EXPECT_TRUE(cup.IsInHand());
    Lift({2.5f, 2}, 2);
    EXPECT_FALSE(cup.IsInHand());
}

TEST_F(DraggableTest, TwoHandsCarryTwoThings) {
    Draggable &cup = SpawnThing("cup", {-2, 1}, &floor.GetTransform()),
              &ball = SpawnThing("ball", {2, 1}, &floor.GetTransform());
    world.StepFrames();
    Carry(cup, {-3, 3}, 1);
    Carry(ball, {3, 4}, 2);
    EXPECT_LT(Distance(PlaceOf(cup), {-3, 3}), 0.01f);
    EXPECT_LT(Distance(PlaceOf(ball), {3, 4}), 0.01f);
    EXPECT_EQ(ball.sortingGroup->GetSortingOrder(), cup.sortingGroup->GetSortingOrder() + 1);
    Lift({-3, 3}, 1);
    Lift({3, 4}, 2);
}

TEST_F(DraggableTest, IsNotStuckWhenItWasSwitchedOffInTheHand) {
    Draggable& cup = SpawnThing("cup", {0, 1}, &floor.GetTransform());
    world.StepFrames();
    Carry(cup, {2, 3});
    cup.SetEnabled(false);
    Lift({2, 3});
    cup.SetEnabled(true);
    world.Run(1);
    EXPECT_NEAR(PlaceOf(cup).y, 1, 0.02f);
    Carry(cup, {3, 3});
    EXPECT_TRUE(cup.WasDragged());
}

TEST_F(DraggableTest, FitsItsCollidersToItsPictures) {
    Draggable& cup = SpawnThing("cup", {0, 1});
    // A support that is no box is refused.
    cup.supportCollider = &cup.GetGameObject().AddComponent<EdgeCollider2D>();
    cup.CalculateColliders();
    EXPECT_TRUE(world.TakeLog("Only Boxcollider2D is supported as SupportCollider for Draggables."));
}

}  // namespace
}  // namespace Framework::Core
