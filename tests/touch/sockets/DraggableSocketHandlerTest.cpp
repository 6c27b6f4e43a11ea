/*
 * Plays a draggable thing against a real socket in a simulated world and compares what both report
 * afterwards. Things reach the shelf in two ways: Carry acts as a finger that picks up, moves and
 * lets go, while TryToReceive hands a thing over directly, wherever it lies. The move into place
 * and the received event take world time, so the tests run the world before they look at either.
 * By default the shelf's zone reaches from -1 to 1 and things start at 5, clear of it.
 */
#include "touch/sockets/DraggableSocketHandler.h"

#include "framework/managers/ManagerParts.h"
#include "touch/sockets/SocketParts.h"

namespace Framework::Core::Sockets {
namespace {

using Effect = SocketHandlerReceiveEffectModule::Type;

class DraggableSocketHandlerTest : public testing::Test {
protected:
    TestWorld world;
};

TEST_F(DraggableSocketHandlerTest, IsCarriedInAndOut) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    std::vector<std::string> steps;
    // The inner lambda takes whatever arguments an event sends, so one helper serves several
    // signatures. It copies step, because that parameter is gone once note returns.
    const auto note = [&](std::string step) { return [&, step](auto...) { steps.push_back(step); }; };
    shelf.onEnteringOverSocket.Add(&shelf, note("enter"));
    shelf.onExitingFromSocket.Add(&shelf, note("exit"));
    shelf.onReceivedHandlerBase.Add(&shelf, note("received"));
    shelf.onRemovedHandlerBase.Add(&shelf, note("removed"));

    Carry(world, cup, {{4, 0}, {0.5f, 0.5f}});
    // The cup belongs to the shelf as soon as it is let go, before any time passes. The exit
    // expected below ends the hovering, and has to come ahead of received.
    EXPECT_EQ(cup.GetCurrentSocket(), &shelf);
    world.Run(0.3f);
    EXPECT_EQ(steps, (std::vector<std::string>{"enter", "exit", "received"}));
    EXPECT_EQ(PlaceOf(cup), PlaceOf(shelf));
    EXPECT_EQ(cup.GetTransform().GetParent(), &shelf.GetTransform());

    // This time the cup starts on the shelf. It must be removed before it can hover over that same
    // shelf again, hence removed ahead of the second enter.
    Carry(world, cup, {{1, 0}, {0.5f, 0}, {5, 0}});
    EXPECT_FALSE(cup.InSocket());
    EXPECT_EQ(shelf.GetCount(), 0);
    EXPECT_EQ(steps, (std::vector<std::string>{"enter", "exit", "received", "removed", "enter", "exit"}));
    EXPECT_EQ(PlaceOf(cup), Vector2(5, 0));
}

TEST_F(DraggableSocketHandlerTest, StaysInTheListOfASocketThatDoesNotLetGo) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    shelf.TryToReceive(&cup.GetGameObject());
    world.Run(0.2f);
    // Added once the cup has settled, so that it bears on the removal alone. Socket and thing must
    // still name each other although the finger goes to 5.
    shelf.shouldRemoveSocketHandler.Add(&shelf, [](SocketHandlerBase*) { return false; });
    Carry(world, cup, {{1, 0}, {5, 0}});
    EXPECT_EQ(cup.GetCurrentSocket(), &shelf);
    EXPECT_TRUE(shelf.HasElement(&cup));
}

TEST_F(DraggableSocketHandlerTest, FitsByItsTags) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    cup.SetActiveTagData(Kind("SHELF"), false);
    EXPECT_FALSE(shelf.TryToReceive(&cup.GetGameObject()));
    cup.SetActiveTagData(Kind("SHELF"), true);
    cup.tagData[0].hoverOnly = true;
    EXPECT_FALSE(shelf.TryToReceive(&cup.GetGameObject()));
    cup.tagData[0].hoverOnly = false;
    EXPECT_TRUE(shelf.TryToReceive(&cup.GetGameObject()));
}

TEST_F(DraggableSocketHandlerTest, SwapsOnlyWithAFullSocketIfItIsToldSo) {
    Socket& shelf = MakeSocket();
    shelf.maxAcceptedItems = 1;
    shelf.discardOldestItem = true;
    Awake(shelf);
    DraggableSocketHandler& cup = MakeThing();
    // With 1 as its first number, this effect keeps the cup out while the shelf has room, and lets
    // it in once the ball fills the single place. The spoon below has 0 there and is refused by
    // the full shelf as well.
    cup.tagData[0].effects = {{{1, 0}, Effect::IgnoreDetection}};
    EXPECT_FALSE(shelf.TryToReceive(&cup.GetGameObject()));
    shelf.TryToReceive(&MakeThing("ball").GetGameObject());
    EXPECT_TRUE(shelf.TryToReceive(&cup.GetGameObject()));

    DraggableSocketHandler& spoon = MakeThing("spoon");
    spoon.tagData[0].effects = {{{0, 0}, Effect::IgnoreDetection}};
    EXPECT_FALSE(shelf.TryToReceive(&spoon.GetGameObject()));
}

TEST_F(DraggableSocketHandlerTest, TakesTheShapeThatItHasInTheSocket) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    // The shelf is neither moved nor turned, so the offset is also the world position. Rotation
    // has its degrees in the first number, and ColliderSize is the size itself: 0.4, not 0.4 of
    // something.
    cup.tagData[0].effects = {{{0.2f, 0.3f}, Effect::Offset},
                              {{90, 0}, Effect::Rotation},
                              {{0.5f, 0.5f}, Effect::Scale},
                              {{0.4f, 0.4f}, Effect::ColliderSize}};
    shelf.TryToReceive(&cup.GetGameObject());
    world.Run(0.2f);
    const Transform& place = cup.GetTransform();
    EXPECT_EQ(PlaceOf(cup), Vector2(0.2f, 0.3f));
    EXPECT_NEAR(place.GetEulerAngles().z, 90, 0.01f);
    EXPECT_EQ(place.GetLocalScale(), Vector3(0.5f, 0.5f, 1));
    EXPECT_EQ(cup.GetComponent<BoxCollider2D>()->GetSize(), Vector2(0.4f, 0.4f));
    Carry(world, cup, {{2, 0}, {5, 0}});
    world.Run(0.3f);
    EXPECT_NEAR(place.GetEulerAngles().z, 0, 0.01f);
    EXPECT_EQ(place.GetLocalScale(), Vector3::one);
    EXPECT_EQ(cup.GetComponent<BoxCollider2D>()->GetSize(), Vector2(1, 1));
}

TEST_F(DraggableSocketHandlerTest, TwoThingsLetGoTogetherAreAnnouncedOnceEach) {
    Socket& shelf = Awake(MakeSocket());
    std::string heard;
    shelf.onReceivedHandlerBase.Add(&shelf, [&](SocketBase*, SocketHandlerBase* thing) { heard += thing->GetName(); });
    // Both are handed over before any time passes, so their moves overlap. A repeated announcement
    // would lengthen the string, a swapped order would give "ba".
    shelf.TryToReceive(&MakeThing("a").GetGameObject());
    shelf.TryToReceive(&MakeThing("b").GetGameObject());
    world.Run(0.3f);
    EXPECT_EQ(heard, "ab");
}

TEST_F(DraggableSocketHandlerTest, IsInItsPlaceWhenTheRoomIsSavedMeanwhile) {
    auto& rooms = DataAsset::Make<::TestRooms>();
    SpawnRunner({&rooms});
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    world.StepFrames();
    int timesReceived = 0;
    shelf.onReceivedHandlerBase.Add(&shelf, [&](auto...) { ++timesReceived; });
    shelf.TryToReceive(&cup.GetGameObject());
    world.StepFrames();
    // The cup is still on its way, so the save has to finish the move itself. The time that runs
    // afterwards must not announce the cup again.
    EXPECT_NE(PlaceOf(cup), PlaceOf(shelf));
    rooms.OnBeforeSave();
    EXPECT_EQ(PlaceOf(cup), PlaceOf(shelf));
    world.Run(0.3f);
    EXPECT_EQ(timesReceived, 1);
}

TEST_F(DraggableSocketHandlerTest, LeavesNoGapWhenItIsDestroyed) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    shelf.TryToReceive(&cup.GetGameObject());
    // The cup goes right after the handover, with no time for its move. The shelf must drop it
    // from the list at once.
    Object::DestroyNow(&cup.GetGameObject());
    EXPECT_EQ(shelf.GetCount(), 0);
}

TEST_F(DraggableSocketHandlerTest, ShowsWhereItWouldSit) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    Draggable& draggable = *cup.draggable;
    draggable.PointerDown({5, 0}, 0, 0);
    // The second time the shelf is switched off meanwhile.
    for (const bool staysOn : {true, false}) {
        for (int i = 0; i < 30; ++i) {
            draggable.PointerHold({1, 0.5f}, 0, 0);
            world.StepFrames();
        }
        EXPECT_EQ(PlaceOf(cup), Vector2(1, 0.5f));
        EXPECT_NEAR(Distance(PlaceOf(*cup.GetTransform().GetChild(0)), PlaceOf(shelf)), 0, 0.02f);
        // The first pass leaves the shelf on, so the second can hover over it again before it is
        // switched off under the cup.
        shelf.SetEnabled(staysOn);
        draggable.PointerHold({5, 0}, 0, 0);
        world.Run(0.3f);
        EXPECT_NEAR(Distance(PlaceOf(*cup.GetTransform().GetChild(0)), PlaceOf(cup)), 0, 0.01f);
    }
}

TEST_F(DraggableSocketHandlerTest, ShowsItOnlyWhenItIsCarriedAndWithAllThatItCarries) {
    Socket& shelf = Awake(MakeSocket());
    shelf.GetTransform().SetAngle(90);
    DraggableSocketHandler& plate = MakeThing("plate", {0.9f, 0, 0});
    plate.tagData[0].effects = {{{0.2f, 0.3f}, Effect::Offset}};
    Socket& dish = Awake(MakeSocket("dish", {0, 0.25f}, &plate.GetTransform()));
    Transform& look = *plate.GetTransform().GetChild(0);
    Draggable& draggable = *plate.draggable;
    draggable.PointerDown({0.9f, 0}, 0, 0);
    // At 0.9 the plate already overlaps the zone, but holding it still must not show the place
    // yet.
    world.StepFrames(10);
    EXPECT_EQ(PlaceOf(look), PlaceOf(plate));

    // It lay over the socket when it was taken.
    for (int i = 0; i < 40; ++i) {
        draggable.PointerHold({0.8f, 0.1f}, 0, 0);
        world.StepFrames();
    }
    const Vector2 shown = PlaceOf(look);
    // A quarter turn takes x, y to -y, x, so the offset 0.2, 0.3 on the turned shelf lands at
    // -0.3, 0.2.
    EXPECT_LT(Distance(shown, {-0.3f, 0.2f}), 0.02f);
    EXPECT_LT(Distance(PlaceOf(dish), shown + Vector2(0, 0.25f)), 0.02f);
    // The room is saved with everything in its place.
    plate.ComeToRest();
    EXPECT_EQ(PlaceOf(look), PlaceOf(plate));
    EXPECT_LT(Distance(dish.GetTransform().GetLocalPosition(), {0, 0.25f}), 0.001f);

    draggable.PointerUp({0.8f, 0.1f}, 0, 0, false);
    world.Run(0.4f);
    EXPECT_EQ(plate.GetCurrentSocket(), &shelf);
    EXPECT_LT(Distance(PlaceOf(plate), shown), 0.02f);
}

TEST_F(DraggableSocketHandlerTest, GrowsInTheHandWhenItLeavesASmallOne) {
    Socket& shelf = Awake(MakeSocket());
    shelf.GetTransform().SetLocalScale({0.5f, 0.5f, 1});
    DraggableSocketHandler& cup = MakeThing();
    shelf.TryToReceive(&cup.GetGameObject());
    world.Run(0.3f);
    cup.draggable->PointerDown({}, 0, 0);
    // The finger goes from 1 to 1.9 and does not let go, so the full size has to return during the
    // drag.
    for (int i = 0; i < 10; ++i) {
        cup.draggable->PointerHold({1 + 0.1f * static_cast<float>(i), 0}, 0, 0);
        world.StepFrames();
    }
    EXPECT_EQ(cup.GetTransform().GetLocalScale(), Vector3::one);
}

TEST(SocketTagsTest, AreFoundByName) {
    TestWorld world;
    DraggableSocketHandler& cup = MakeThing();
    cup.tagData.push_back({Kind("PLATE")});
    cup.tagData[1].enabled = false;
    EXPECT_EQ(cup.HasTag(Kind("SHELF"), false), &cup.tagData[0]);
    EXPECT_EQ(cup.HasTag(Kind("PLATE"), false), nullptr);
    EXPECT_EQ(cup.HasTag(Kind("PLATE"), true), &cup.tagData[1]);
    // A list of tags finds the disabled entry without being asked to, unlike a single tag.
    EXPECT_EQ(cup.HasTag({Kind("PLATE"), Kind("SHELF")}), &cup.tagData[1]);
    // With a name the flag asks for the whole name instead. Without it a part is enough, but it
    // has to be given in lower case.
    EXPECT_EQ(cup.HasTag("late", false), &cup.tagData[1]);
    EXPECT_EQ(cup.HasTag("LATE", false), nullptr);
    EXPECT_EQ(cup.HasTag("PLATE", true), &cup.tagData[1]);
}

}  // namespace
}  // namespace Framework::Core::Sockets
