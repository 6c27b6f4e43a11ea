#include "touch/sockets/Socket.h"

#include "touch/sockets/SocketParts.h"

namespace Framework::Core::Sockets {
namespace {

using Steps = std::vector<std::string>;

class SocketTest : public testing::Test {
protected:
    Steps steps;  // outlives the world, whose end is told as well
    TestWorld world;

    /// Writes down what the socket, a thing and its neighbour tell.
    void Listen(Socket& socket, DraggableSocketHandler& thing, DraggableSocketHandler& neighbour) {
        const auto note = [this](std::string step) { return [=, this](auto...) { steps.push_back(step); }; };
        socket.onBeforeRecevingTry.Add(&socket, note("socket before"));
        thing.onBeforeRecevingTry.Add(&socket, note("thing before"));
        neighbour.onSocketReceivingAction.Add(&socket, note("neighbour receiving"));
        thing.onReceivingBySocket.Add(&socket, note("thing receiving"));
        socket.onReceivingHandlerBase.Add(&socket, note("socket receiving"));
        thing.onReceivedBySocket.Add(&socket, note("thing received"));
        socket.onReceivedHandlerBase.Add(&socket, note("socket received"));
        neighbour.onSocketReceivedAction.Add(&socket, note("neighbour received"));
        socket.onAfterRecevingTry.Add(&socket, note("socket after"));
        thing.onAfterRecevingTry.Add(&socket, note("thing after"));
        neighbour.onSocketRemovingAction.Add(&socket, note("neighbour removing"));
        thing.onRemovedFromSocket.Add(&socket, note("thing removed"));
        neighbour.onSocketRemovedAction.Add(&socket, note("neighbour removed"));
        socket.onRemovedHandlerBase.Add(&socket, note("socket removed"));
    }
};

TEST_F(SocketTest, TellsEveryStepInOrder) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler &cup = MakeThing("cup"), &ball = MakeThing("ball");
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    ASSERT_TRUE(shelf.TryToReceive(&ball, nullptr, nullptr, &atOnce));
    Listen(shelf, cup, ball);

    EXPECT_TRUE(shelf.TryToReceive(&cup.GetGameObject()));
    EXPECT_EQ(steps, (Steps{"socket before", "thing before", "neighbour receiving", "thing receiving",
                            "socket receiving", "neighbour received", "socket after", "thing after"}));
    steps.clear();
    world.Run(0.2f);
    EXPECT_EQ(steps, (Steps{"thing received", "socket received"}));
    EXPECT_EQ(PlaceOf(cup), PlaceOf(shelf));

    steps.clear();
    EXPECT_TRUE(shelf.TryToRemove(&cup, false, false));
    EXPECT_EQ(steps, (Steps{"neighbour removing", "thing removed", "neighbour removed", "socket removed"}));

    steps.clear();
    EXPECT_TRUE(shelf.TryToReceive(&cup, nullptr, nullptr, &atOnce));
    EXPECT_EQ(steps,
              (Steps{"socket before", "thing before", "neighbour receiving", "thing receiving", "socket receiving",
                     "thing received", "socket received", "neighbour received", "socket after", "thing after"}));
}

TEST_F(SocketTest, HoldsAsMuchAsItMay) {
    struct Case {
        int most;
        bool discards;
        std::string held;
    };
    for (const Case& c : {Case{-1, false, "abc"}, {0, false, ""}, {2, false, "ab"}, {2, true, "bc"}}) {
        Socket& shelf = MakeSocket();
        shelf.maxAcceptedItems = c.most;
        shelf.discardOldestItem = c.discards;
        Awake(shelf);
        for (const char* name : {"a", "b", "c"}) shelf.TryToReceive(&MakeThing(name).GetGameObject());
        std::string held;
        for (const auto& element : shelf.GetElements()) held += element->GetName();
        EXPECT_EQ(held, c.held) << c.most;
        world.Run(0.3f);
    }
}

TEST_F(SocketTest, IgnoringTheLimitKeepsTheOldest) {
    Socket& box = MakeSocket();
    box.maxAcceptedItems = 1;
    Awake(box);
    const ReceivingSetting ignore = ReceivingSetting::IgnoreMaxLimit();
    EXPECT_TRUE(box.TryToReceive(&MakeThing("a"), nullptr, nullptr, &ignore));
    EXPECT_FALSE(box.TryToReceive(&MakeThing("b"), nullptr, nullptr, &ignore));
    box.discardOldestItem = true;
    EXPECT_TRUE(box.TryToReceive(&MakeThing("c"), nullptr, nullptr, &ignore));
    EXPECT_EQ(box.GetCount(), 2);
}

TEST_F(SocketTest, NeverReceivesWhatCarriesIt) {
    DraggableSocketHandler& tray = MakeThing("tray");
    Socket& plate = Awake(MakeSocket("plate", {}, &tray.GetTransform()));
    EXPECT_FALSE(plate.TryToReceive(&tray.GetGameObject()));
    EXPECT_TRUE(plate.TryToReceive(&MakeThing("cake").GetGameObject()));
}

TEST_F(SocketTest, ServesOnlyWhileItIsSwitchedOn) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    ASSERT_TRUE(shelf.TryToReceive(&cup.GetGameObject()));
    world.Run(0.2f);
    shelf.SetEnabled(false);
    EXPECT_FALSE(cup.GetComponent<Rigidbody2D>()->IsSimulated());
    EXPECT_FALSE(shelf.TryToRemove(&cup, false, false));
    EXPECT_TRUE(world.TakeLog("The item you are trying to remove cup is not in the socket list!"));
    EXPECT_FALSE(shelf.TryToReceive(&MakeThing("ball").GetGameObject()));
    shelf.SetEnabled(true);
    EXPECT_TRUE(cup.GetComponent<Rigidbody2D>()->IsSimulated());
    EXPECT_TRUE(shelf.TryToRemove(&cup, false, false));
}

TEST_F(SocketTest, GivesUpTheFirstThingThatMayLeave) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler &a = MakeThing("a"), &b = MakeThing("b");
    shelf.TryToReceive(&a.GetGameObject());
    shelf.TryToReceive(&b.GetGameObject());
    a.shouldBeRemovedFromSocket.Add(&a, [](Socket*) { return false; });
    using Which = SocketBase::RemoveItemOptions;
    EXPECT_EQ(shelf.TryToRemove(Which::First, false, false, false), &b);
    EXPECT_EQ(shelf.TryToRemove(Which::First, false, false, false), nullptr);
    EXPECT_FALSE(shelf.TryToRemoveAll(false, false));
    EXPECT_EQ(shelf.ElementAt(0), &a);
    EXPECT_EQ(shelf.TryToRemove(Which::Last, false, false, true), &a);
    EXPECT_EQ(shelf.ElementAt(0), nullptr);
    EXPECT_TRUE(world.TakeLog("Framework.Core.Sockets.Socket No element found @ 0 in socket shelf"));
}

TEST_F(SocketTest, TakesInWhatStandsOnItOnce) {
    Socket& shelf = MakeSocket();
    DraggableSocketHandler& cup = MakeThing("cup", {0.5f, 0, 0}, &shelf.GetTransform());
    MakeThing("deeper", {}, cup.GetTransform().GetChild(0));
    Awake(shelf);
    world.StepFrames();
    EXPECT_EQ(shelf.GetCount(), 1);
    EXPECT_EQ(cup.GetCurrentSocket(), &shelf);
    EXPECT_EQ(PlaceOf(cup), PlaceOf(shelf));
    EXPECT_EQ(shelf.receiveData.receiveVolume, 1);
}

TEST_F(SocketTest, CanBeToldToHearOfAnotherZone) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler& cup = MakeThing();
    Zone &first = *shelf.zone, &table = *MakeSocket("table").zone;
    shelf.SwapZone(&table);
    for (Zone* zone : {&first, &table}) {
        ZoneEventData record = ZoneEventData::CreateZoneEventData(zone);
        DraggableEventData data{cup.draggable, {}, {}};
        zone->OnDraggableDrop(record, data);
        EXPECT_EQ(shelf.GetCount(), zone == &table);
    }
    world.Run(0.3f);
    for (const bool isSimulated : {false, true}) {
        shelf.ToggleElements();
        EXPECT_EQ(cup.GetComponent<Rigidbody2D>()->IsSimulated(), isSimulated);
    }
    cup.ReCheckIfCanReceiveInCurrentSocket();
    EXPECT_TRUE(cup.InSocket());
    cup.tagData.clear();
    cup.ReCheckIfCanReceiveInCurrentSocket();
    EXPECT_FALSE(cup.InSocket());
}

TEST_F(SocketTest, NewerThingsDrawInFrontUnlessTheyStandHigher) {
    Socket& shelf = Awake(MakeSocket());
    DraggableSocketHandler &low = MakeThing("low", {0, -0.3f, 0}), &high = MakeThing("high", {0, 0.2f, 0});
    shelf.TryToReceive(&low.GetGameObject());
    shelf.TryToReceive(&high.GetGameObject());
    const auto order = [](auto& thing) { return thing.template GetComponent<SortingGroup>()->GetSortingOrder(); };
    EXPECT_LT(order(low), order(high));
    shelf.UpdateSortingByYPosition();
    EXPECT_GT(order(low), order(high));
}

}  // namespace
}  // namespace Framework::Core::Sockets
