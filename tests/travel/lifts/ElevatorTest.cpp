#include "travel/lifts/Elevator.h"

#include "engine/content/Resources.h"
#include "framework/sound/SoundManager.h"
#include "rooms/TestTown.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/SocketAutoDiscarder.h"

using namespace Framework::Core;
using namespace Framework::Custom;

/// The street is below the kitchen. "Street 1" fits into the cabin.
class ElevatorTest : public testing::Test {
protected:
    template <class T>
    static T& Add(const std::string& name, Transform& parent) {
        GameObject& object = GameObject::CreateTemplate(name);
        object.GetTransform().SetParent(&parent);
        return object.AddComponent<T>();
    }
    static void Furnish(GameObject& root, const std::string& room) {
        if (room == "Pond") return;
        auto& lift = Add<Elevator>("lift", root.GetTransform());
        auto& handler = Add<Rooms::IntergameRoomTransferHandler>("cabin", lift.GetTransform());
        handler.shareable = Resources::Get().Load<ShareableRoomTag>("lift");
        auto& content = Add<Sharing::ElevatorShareable>("content", handler.GetTransform());
        content.lastFloorIndex = room == "Street" ? 0 : 1;
        auto& place = Add<Socket>("place", content.GetTransform());
        place.tags = {Resources::Get().Load<SocketTag>("cabin place")};
        content.GetGameObject().AddComponent<SocketAutoDiscarder>().sockets = {&place};
        lift.intergameRoomTransferHandler = &handler;
        lift.cabinTransform = &handler.GetTransform();
        lift.leftDoorTransform = &Add<Clickable>("left leaf", lift.GetTransform()).GetTransform();
        lift.rightDoorTransform = &Add<Clickable>("right leaf", lift.GetTransform()).GetTransform();
        lift.blockerClickable = &Add<Clickable>("blocker", lift.GetTransform()).GetGameObject();
        for (const char* floor : {"Street", "Kitchen"}) {
            lift.floorButtons.emplace_back().roomName = floor;
            lift.floorButtons.back().clickable = &Add<Clickable>(std::string("to ") + floor, lift.GetTransform());
        }
    }
    static TestTown::Options WithLift() {
        TestTown::Options options;
        options.assets = {"lift:ShareableRoomTag", "cabin place:SocketTag"};
        options.furnish = Furnish;
        options.makeManager = []() -> ManagerBase& {
            Resources::Get().Add(DataAsset::Make<ShareableRoomTag>("lift"));
            Resources::Get().Add(DataAsset::Make<SocketTag>("cabin place"));
            return DataAsset::Make<SoundManager>();
        };
        return options;
    }

    void GetIn(TestTown& town) {
        auto& rider = *town.Find("Street 1");
        auto* handler = rider.GetComponent<DraggableSocketHandler>();
        if (!handler) handler = &rider.AddComponent<DraggableSocketHandler>();
        handler->tagData = {{Resources::Get().Load<SocketTag>("cabin place")}};
        ASSERT_TRUE(town.Find("place")->GetComponent<Socket>()->TryToReceive(&rider));
    }
    static void Tap(TestTown& town, const std::string& floor) {
        town.Find("to " + floor)->GetComponent<Clickable>()->SimulateTap();
    }
    static std::string WhereIsTheRider(TestTown& town) {
        const GameObject* rider = town.Find("Street 1");
        const Transform* parent = rider ? rider->GetTransform().GetParent() : nullptr;
        return !rider ? "gone" : parent ? parent->GetName() : "out";
    }
    static float GetHeight(TestTown& town) { return town.Find("cabin")->GetTransform().GetLocalPosition().y; }

    TestFolder folder;
};

TEST_F(ElevatorTest, TakesItsRiderUpAndDown) {
    TestTown town(folder.path, WithLift());
    EXPECT_FALSE(town.Find("to Street")->IsActiveSelf());
    EXPECT_TRUE(town.Find("to Kitchen")->IsActiveSelf());
    GetIn(town);
    Tap(town, "Kitchen");
    Tap(town, "Kitchen");  // one ride is enough
    town.world.Run(1);
    EXPECT_TRUE(town.Find("blocker")->IsActiveSelf());
    EXPECT_GT(GetHeight(town), 0.5f);
    town.world.Run(2.2f);
    town.Wait();
    ASSERT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
    EXPECT_EQ(WhereIsTheRider(town), "place");
    EXPECT_LT(GetHeight(town), -4) << "it comes from below";
    town.world.Run(4);
    EXPECT_NEAR(GetHeight(town), 0, 0.001f);
    EXPECT_FALSE(town.Find("blocker")->IsActiveSelf());

    Tap(town, "Street");
    town.world.Run(3.2f);
    town.Wait();
    ASSERT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_GT(GetHeight(town), 4);
    town.world.Run(4);
    EXPECT_EQ(WhereIsTheRider(town), "place");
    // By another way nobody stays in it, neither at rest nor on the way.
    town.Enter(*town.pond);
    town.Enter(*town.street);
    EXPECT_EQ(WhereIsTheRider(town), "out");
    GetIn(town);
    Tap(town, "Kitchen");
    town.world.Run(1.5f);
    town.Enter(*town.pond);
    town.Enter(*town.street);
    EXPECT_EQ(WhereIsTheRider(town), "out");
}

TEST_F(ElevatorTest, NobodyGetsLostWhenTheTabletIsPutAsideOrDiesInTheShaft) {
    {
        TestTown town(folder.path, WithLift());
        town.Enter(*town.kitchen);  // its own empty cabin is in the shared folder now
        town.Enter(*town.street);
        town.world.Run(4);
        GetIn(town);
        Tap(town, "Kitchen");
        town.world.Run(1.5f);
        town.PutAside();
    }
    TestTown town(folder.path, WithLift());
    EXPECT_EQ(WhereIsTheRider(town), "place");
    town.world.Run(1);
    EXPECT_NEAR(GetHeight(town), 0, 0.001f);
    Tap(town, "Kitchen");
    town.world.Run(3.2f);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
    EXPECT_EQ(WhereIsTheRider(town), "place");
}

TEST_F(ElevatorTest, ComesBackWhereTheWayIsRefused) {
    TestTown town(folder.path, WithLift());
    RoomManager::ShowNoSpacePopup.Add(town.rooms, [] { return true; });
    GetIn(town);
    town.device.freeStorageMegabytes = 5;
    Tap(town, "Kitchen");
    town.world.Run(3.2f);
    EXPECT_GT(GetHeight(town), 4);
    town.world.Run(4);
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_NEAR(GetHeight(town), 0, 0.001f);
    EXPECT_FALSE(town.Find("blocker")->IsActiveSelf());
    EXPECT_EQ(WhereIsTheRider(town), "place");
}
