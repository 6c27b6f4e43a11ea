#include "phone/PhoneFixture.h"
#include "rooms/RoomSaver.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "touch/Draggable.h"
#include "touch/modules/DraggablePlacementFallModule.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "travel/FakeShuttleBus.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The bus of the real square.
class ShuttleTest : public PhoneFixture {
protected:
    ShuttleTest() { GoTo("Playground"); }

    void Send(const std::vector<std::string>& names) {
        Room& here = *FindManager<RoomManager>()->GetCurrentRoom();
        for (const std::string& name : names) {
            GameObject& thing = *Find(name);
            thing.AddComponent<GoToSpawnPoint>().spawnFromRoom = &here;
            here.GetRoomSaver().MoveGameObjectToRoom(thing, "Square");
        }
    }
    std::string PlaceOf(const std::string& name) {
        const GameObject* thing = Find(name);
        const auto* handler = thing ? thing->GetComponent<Sockets::DraggableSocketHandler>() : nullptr;
        return !handler ? "gone" : handler->GetCurrentSocket() ? handler->GetCurrentSocket()->GetName() : "out";
    }
    float GetBusX() { return Find<FakeShuttleBus>()->GetTransform().GetPosition().x; }
    bool AreSeatsOpen() {
        for (const Ref<Socket>& seat : Find<FakeShuttleBus>()->characterSockets)
            if (!seat->IsEnabled()) return false;
        return true;
    }
    void GetOff(const std::string& name) {
        Find(name)->GetComponent<Sockets::DraggableSocketHandler>()->DiscardFromCurrentSocket(true);
    }
};

TEST_F(ShuttleTest, BringsGuestsToTheFirstVisitAndLeaves) {
    Send({"nora", "rabbit", "kite"});
    GoTo("Square");
    EXPECT_LT(GetBusX(), -10);
    EXPECT_EQ(PlaceOf("nora"), "rear seat");
    EXPECT_EQ(PlaceOf("rabbit"), "seat");
    EXPECT_EQ(PlaceOf("kite"), "inside the boot");
    EXPECT_TRUE(AreSeatsOpen());
    world->Run(4);
    const float stop = Find<FakeShuttleBus>()->destinationPosition.x;
    EXPECT_NEAR(GetBusX(), stop, 0.01f);
    EXPECT_EQ(PlaceOf("kite"), "out");
    GetOff("nora");
    world->Run(1);
    EXPECT_NEAR(GetBusX(), stop, 0.01f);
    ASSERT_TRUE(Find("inside the boot")->GetComponent<Socket>()->TryToReceive(Find("postcard")));
    world->Run(0.5f);
    GetOff("rabbit");
    EXPECT_EQ(PlaceOf("postcard"), "out") << "nobody sees it again";
    world->Run(4);
    EXPECT_GT(GetBusX(), 25);
    EXPECT_TRUE(AreSeatsOpen());
}

TEST_F(ShuttleTest, WhoIsHeldTakesNobodysSeat) {
    Send({"nora", "rabbit", "samira"});  // who holds somebody comes behind them
    GoTo("Square");
    EXPECT_EQ(PlaceOf("nora"), "rear seat");
    EXPECT_EQ(PlaceOf("samira"), "seat");
    EXPECT_TRUE(Find("rabbit")->GetTransform().IsBelow(Find("samira")->GetTransform()));
}

TEST_F(ShuttleTest, NobodyIsLostWhenItIsLeftOnItsWay) {
    GoTo("Square");
    GoTo("Playground");
    Send({"nora", "kite"});
    GoTo("Square");
    world->Run(1);
    GoTo("Playground");
    GoTo("Square");
    EXPECT_EQ(PlaceOf("nora"), "rear seat");
    world->Run(1);
    EXPECT_LT(GetBusX(), Find<FakeShuttleBus>()->destinationPosition.x);
    LoseFocus();
    world->Run(3.2f);
    EXPECT_EQ(PlaceOf("nora"), "rear seat");
    // Before the boot is empty.
    GoTo("Playground");
    GoTo("Square");
    world->Run(1);
    EXPECT_EQ(PlaceOf("kite"), "out");
    EXPECT_EQ(PlaceOf("nora"), "rear seat");
}

TEST_F(ShuttleTest, WaitsForWhoGetsOnAgain) {
    Send({"nora"});
    GoTo("Square");
    world->Run(1);
    GetOff("nora");
    ASSERT_TRUE(Find("rear seat")->GetComponent<Socket>()->TryToReceive(Find("nora")));
    world->Run(8);
    EXPECT_NEAR(GetBusX(), Find<FakeShuttleBus>()->destinationPosition.x, 0.01f);
    GetOff("nora");
    world->Run(4);
    EXPECT_GT(GetBusX(), 25);
}

TEST_F(ShuttleTest, NothingCanBePutDownBehindIt) {
    Send({"nora"});
    GoTo("Square");
    auto& parcel = *Find("heavy parcel")->GetComponent<Draggable>();
    const DraggableModules::DraggablePlacementFallModule module(parcel);
    const float stop = Find<FakeShuttleBus>()->destinationPosition.x;
    const auto standsAt = [&](float x, float y) {
        parcel.GetTransform().SetPosition({x, y});
        return module.RaycastForPlacementCollider(parcel.supportCollider.Get()) != nullptr;
    };
    EXPECT_TRUE(standsAt(stop + 1, 1.5f));
    world->Run(4);
    for (const float y : {0.7f, 1.5f, 1.9f}) EXPECT_FALSE(standsAt(stop + 1, y)) << y;
    EXPECT_TRUE(standsAt(stop + 1, 0.1f));
}

TEST_F(ShuttleTest, WaitsWithLuggageAlone) {
    Send({"kite"});
    GoTo("Square");
    world->Run(8);
    EXPECT_NEAR(GetBusX(), Find<FakeShuttleBus>()->destinationPosition.x, 0.01f);
    GoTo("Playground");
    GoTo("Square");
    world->Run(4);
    EXPECT_GT(GetBusX(), 25);
}

TEST_F(ShuttleTest, LeavesThePlaygroundWithAllThatIsInIt) {
    const auto put = [&](const std::string& name, const std::string& place) {
        ASSERT_TRUE(Find("shuttle")->GetTransform().FindChild(place)->GetComponent<Socket>()->TryToReceive(Find(name)));
        world->Run(0.5f);
    };
    put("samira", "seat");
    put("kite", "inside the boot");
    Arrive([&] {
        Find("shuttle trip")->GetComponent<Clickable>()->PointerDown({}, 0, 0);
        world->Run(4.5f);
    });
    EXPECT_EQ(PlaceOf("samira"), "rear seat");
    EXPECT_EQ(PlaceOf("kite"), "inside the boot");
    world->Run(5);
    EXPECT_EQ(PlaceOf("samira"), "rear seat");
    EXPECT_EQ(PlaceOf("kite"), "out");
    EXPECT_FALSE(Find("kite")->GetComponentInParent<FakeShuttleBus>()) << "though it hovers";
}
