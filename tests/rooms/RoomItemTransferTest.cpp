
#include "engine/core/Copy.h"
#include "rooms/TestTown.h"
#include "rooms/navigation/RoomItemReceiver.h"
#include "rooms/navigation/RoomItemSender.h"
#include "rooms/navigation/RoomItemTransferTagHolder.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

class RoomItemTransferTest : public testing::Test {
protected:
    /// The kitchen has a place for what comes from the street, the pond has none.
    static TestTown::Options WithReceiver() {
        TestTown::Options options;
        options.things = 3;
        options.furnish = [](GameObject& root, const std::string& room) {
            if (room != "Kitchen") return;
            GameObject& place = GameObject::CreateTemplate("end of the chute");
            place.GetTransform().SetParent(&root.GetTransform());
            place.GetTransform().SetPosition({8, 1});
            auto& receiver = place.AddComponent<RoomItemReceiver>();
            receiver.originalRoomName = "Street";
            receiver.beginFall = false;
        };
        return options;
    }

    RoomItemSender& MakeChute(TestTown& town, const std::string& target, bool isAutomatic = true) {
        auto& socket = town.world.Spawn<Sockets::Socket>("chute");
        socket.tags = {&tag};
        auto& sender = socket.GetGameObject().AddComponent<RoomItemSender>();
        sender.socket = &socket;
        sender.goToRoomName = target;
        sender.autoTransfer = isAutomatic;
        town.world.StepFrames();
        return sender;
    }
    void PutIn(RoomItemSender& chute, GameObject& thing) {
        auto& handler = thing.AddComponent<Sockets::DraggableSocketHandler>();
        handler.tagData.push_back({&tag});
        chute.socket->HoldMe(&thing);
    }

    TestFolder folder;
    TestTown town{folder.path, WithReceiver()};
    SocketTag& tag = DataAsset::Make<SocketTag>("chute");
};

TEST_F(RoomItemTransferTest, WhatIsPutInComesOutOnce) {
    RoomItemSender& chute = MakeChute(town, "Kitchen", false);
    for (const char* name : {"Street 1", "Street 2", "Street 3"}) PutIn(chute, *town.Find(name));
    EXPECT_EQ(chute.socket->GetCount(), 3) << "they wait";
    chute.TranferItem();
    EXPECT_EQ(town.GetThings(), Names());
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Kitchen 3", "Street 1", "Street 2", "Street 3"}));
    EXPECT_EQ(town.Find("Street 2")->GetTransform().GetPosition().x, 8);
    EXPECT_FALSE(town.Find("Street 2")->GetComponent<RoomItemTransferTagHolder>());
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), Names());
}

TEST_F(RoomItemTransferTest, WithoutReceiverItStaysWhereItCame) {
    GameObject& made = Copy(*town.Find("Street 1"));  // at home nowhere
    town.world.scenes.MoveToScene(made, town.street->GetSaveScene());
    made.SetName("copy");
    RoomItemSender& chute = MakeChute(town, "Pond");
    PutIn(chute, made);
    EXPECT_FALSE(town.Find("copy")) << "sent at once";
    town.Enter(*town.pond);
    EXPECT_TRUE(town.world.TakeLog("RoomTransferHandler## No spawn point for "));
    EXPECT_EQ(town.GetThings(), (Names{"Pond 1", "Pond 2", "Pond 3", "copy"}));
    town.Enter(*town.street);
    town.Enter(*town.pond);
    EXPECT_EQ(town.GetThings(), (Names{"Pond 1", "Pond 2", "Pond 3", "copy"}));
}

TEST_F(RoomItemTransferTest, NothingIsSentWhileAnotherAppHasTheRooms) {
    RoomItemSender& chute = MakeChute(town, "Kitchen");
    town.rooms->GetAssetDatabase()->UnlockDatabaseFile();
    PutIn(chute, *town.Find("Street 1"));
    EXPECT_TRUE(town.world.TakeLog("Another app has the rooms at the moment"));
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2", "Street 3"}));
    town.Wait();
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Kitchen 3"}));
}
