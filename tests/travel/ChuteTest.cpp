#include "engine/content/GuidComponent.h"
#include "rooms/TestTown.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "touch/TouchFixture.h"
#include "travel/DraggableTransferIn.h"
#include "travel/DraggableTransferOut.h"

using namespace Framework::Core;
using namespace Framework::Custom;
using Names = std::vector<std::string>;

class ChuteTest : public testing::Test {
protected:
    DraggableTransferIn& MakeChute(const std::string& target) {
        auto& socket = town.world.Spawn<Socket>("chute");
        town.world.scenes.MoveToScene(socket.GetGameObject(), town.street->GetSaveScene());
        socket.tags = {&tag};
        auto& chute = socket.GetGameObject().AddComponent<DraggableTransferIn>();
        chute.socket = &socket;
        chute.goToRoom = target;
        chute.moveOffset = {0, -2};
        town.world.StepFrames();
        return chute;
    }
    void PutIn(DraggableTransferIn& chute, const std::string& name) {
        auto& handler = town.Find(name)->AddComponent<DraggableSocketHandler>();
        handler.tagData.push_back({&tag});
        ASSERT_TRUE(chute.socket->TryToReceive(&handler.GetGameObject()));
    }

    TestFolder folder;
    TestTown town{folder.path};
    SocketTag& tag = DataAsset::Make<SocketTag>("chute");
};

TEST_F(ChuteTest, TheChildFollowsTheFirstThingAndTheSecondComesToo) {
    DraggableTransferIn& chute = MakeChute("Kitchen");
    PutIn(chute, "Street 1");
    town.world.Run(0.5f);
    PutIn(chute, "Street 2");
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"})) << "still sliding";
    town.world.Run(0.6f);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
    EXPECT_EQ(town.GetThings(),
              (Names{"Kitchen 1", "Kitchen 2", "Street 1_DraggableTransfered", "Street 2_DraggableTransfered"}));
    EXPECT_FALSE(town.Find("Street 1_DraggableTransfered")->GetComponent<GoToSpawnPoint>());
}

TEST_F(ChuteTest, WhatIsTakenOutInTimeStaysAndSoDoesEverythingWithoutARoomToGoTo) {
    DraggableTransferIn& chute = MakeChute("Kitchen");
    PutIn(chute, "Street 1");
    town.world.Run(0.5f);
    chute.socket->TryToRemoveAll(true, false);
    town.world.Run(1);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);

    chute.goToRoom = "Cellar";
    PutIn(chute, "Street 2");
    town.world.Run(1.5f);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
    EXPECT_EQ(chute.socket->GetCount(), 0) << "it fell out again";
}

class ChuteEndTest : public TouchFixture {
protected:
    ChuteEndTest() {
        GameObject& place = world.Spawn("end of the chute", {3, 2});
        place.SetActive(false);
        place.AddComponent<GuidComponent>().guid = Guid::Of("end of the chute");
        point = &place.AddComponent<Rooms::RoomSpawnPoint>();
        place.SetActive(true);
        GameObject& object = world.Spawn("hatch");
        object.SetActive(false);
        end = &object.AddComponent<DraggableTransferOut>();
        end->roomSpawnPointReference.Parse("end of the chute");
        end->behindDoorSocket = &MakePlace("behind", -1);
        end->trolleySocket = &MakePlace("trolley", 1);
        auto& look = world.Spawn<SpriteRenderer>("look");
        end->actionSpriteAnimator = &look.GetGameObject().AddComponent<Framework::Actions::ActionSpriteAnimator>();
        end->actionSpriteAnimator->sprites.resize(3);
        end->actionSpriteAnimator->changeInterval = 0.1f;
        object.SetActive(true);
    }
    Socket& MakePlace(const std::string& name, int places) {
        Zone& zone = SpawnZone(name, {3, 3}, {1, 1});
        auto& socket = zone.GetGameObject().AddComponent<Socket>();
        socket.zone = &zone;
        socket.tags = {&tag};
        socket.maxAcceptedItems = places;
        return socket;
    }

    SocketTag& tag = DataAsset::Make<SocketTag>("chute");
    Rooms::RoomSpawnPoint* point;
    DraggableTransferOut* end;
};

TEST_F(ChuteEndTest, WaitsBehindTheHatchUnderItsOldNameAndComesOntoTheTrolley) {
    Draggable &sock = SpawnThing("sock_DraggableTransfered", {3, 2}, nullptr, &tag),
              &shirt = SpawnThing("shirt_DraggableTransfered", {3, 2}, nullptr, &tag),
              &guest = SpawnThing("guest", {3, 2}, nullptr, &tag);
    for (Draggable* thing : {&sock, &shirt, &guest}) point->OnItemSpawned(thing);
    world.Run(0.5f);
    EXPECT_EQ(sock.GetName(), "sock");
    EXPECT_EQ(end->behindDoorSocket->GetCount(), 2);
    EXPECT_TRUE(end->IsKeeping(sock));
    EXPECT_FALSE(end->IsKeeping(guest));

    end->actionSpriteAnimator->Execute();
    world.Run(3);
    EXPECT_EQ(end->behindDoorSocket->GetCount(), 0);
    EXPECT_TRUE(end->trolleySocket->HasElement(sock.GetComponent<SocketHandlerBase>()));
    // The trolley was full.
    EXPECT_EQ(shirt.GetTransform().GetParent(), &floor.GetTransform());
}
