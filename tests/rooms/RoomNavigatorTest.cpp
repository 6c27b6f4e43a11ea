#include "rooms/navigation/RoomNavigator.h"

#include "rooms/TestTown.h"
#include "rooms/navigation/MainMenuNavigator.h"
#include "rooms/navigation/RoomNavigatorWithPosition.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

class RoomNavigatorTest : public testing::Test {
protected:
    template <class Door = RoomNavigator>
    Door& MakeDoor(Rooms::Room* target) {
        auto& door = town.world.Spawn<Door>("door");
        door.goToRoom = target;
        town.world.StepFrames();
        return door;
    }
    IInput* Hand(const std::string& thing) const { return town.Find(thing)->GetComponent<Draggable>(); }

    TestFolder folder;
    TestTown town{folder.path};
};

TEST_F(RoomNavigatorTest, WhatIsHeldComesAlongOnlyWhereOneCanPlay) {
    RoomNavigator& door = MakeDoor(town.kitchen);
    town.kitchen->menuPreset = MenuPreset::OptionsOnly;
    door.AddToTransferList(Hand("Street 1"));
    door.GoToRoom();
    town.Wait();
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
}

TEST_F(RoomNavigatorTest, ARefusedSwitchCarriesNothingLater) {
    RoomManager::ShowNoSpacePopup.Add(town.rooms, [] { return true; });
    RoomNavigator& door = MakeDoor(town.kitchen);
    door.AddToTransferList(Hand("Street 1"));
    town.device.freeStorageMegabytes = 5;
    door.GoToRoom();
    town.Wait();
    town.device.freeStorageMegabytes = 5000;
    town.PutAside();
    town.ComeBack();
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
    town.Enter(*town.pond);
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
}

TEST_F(RoomNavigatorTest, AShoeHeldTogetherWithItsWearerIsTakenOff) {
    auto& tag = DataAsset::Make<SocketTag>("foot");
    GameObject &shoe = *town.Find("Street 1"), &wearer = *town.Find("Street 2");
    auto& handler = shoe.AddComponent<Sockets::DraggableSocketHandler>();
    handler.tagData.push_back({&tag});
    auto& foot = wearer.AddComponent<Sockets::Socket>();
    foot.tags = {&tag};
    foot.HoldMe(&shoe);
    ASSERT_TRUE(foot.IsHoldingMe(&shoe));
    RoomNavigator& door = MakeDoor(town.kitchen);
    door.AddToTransferList(Hand("Street 1"));
    door.AddToTransferList(Hand("Street 2"));
    door.GoToRoom();
    town.Wait();
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Street 1", "Street 2"}));
    EXPECT_FALSE(town.Find("Street 1")->GetComponent<Sockets::DraggableSocketHandler>()->InSocket());
}

TEST_F(RoomNavigatorTest, ADoorCanLeadToACertainPlace) {
    auto& door = MakeDoor<RoomNavigatorWithPosition>(town.kitchen);
    door.startLocationXPosition = 7.5f;
    door.Navigate();
    EXPECT_EQ(door.startLocation, 0.25f);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
}

TEST_F(RoomNavigatorTest, TheWholeDoorOpensAtATouch) {
    auto& leaf = town.world.Spawn<Clickable>("leaf");
    auto& way = town.world.Spawn<RoomNavigator>("way");
    way.goToRoom = town.kitchen;
    way.door = &leaf;
    town.world.StepFrames();
    leaf.PointerDown({}, 0, 0);
    town.world.Run(RoomNavigator::clickDelayDuration + 0.1f);
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
}

TEST_F(RoomNavigatorTest, TheMenuLeadsBackToWhereTheChildWas) {
    town.Enter(*town.kitchen);
    town.pond->RoomType = Rooms::Room::RoomTypes::MainMenu;
    auto& door = MakeDoor<MainMenuNavigator>(nullptr);
    EXPECT_FALSE(door.GetGameObject().IsActiveSelf()) << "it belongs to the menu";
    town.Enter(*town.pond);
    EXPECT_TRUE(door.GetGameObject().IsActiveSelf());
    EXPECT_EQ(door.goToRoom, town.kitchen);
    EXPECT_EQ(door.startLocation, -1);
    // Put aside there, the child comes back to the same place.
    town.Enter(*town.kitchen);
    town.rooms->SetLastLocationPercentage(0.5f);
    town.Enter(*town.pond);
    EXPECT_EQ(door.startLocation, 0.5f);
    // Another app wishes for a room.
    town.Enter(*town.street);
    town.saves->SetGoToRoomInfo("Kitchen", 0.75f);
    town.Enter(*town.pond);
    EXPECT_EQ(door.goToRoom, town.kitchen);
    EXPECT_EQ(door.startLocation, 0.75f);
    EXPECT_EQ(town.saves->GetGoToRoomNameJSON(), "");
    // Neither place means anything in the next room.
    town.Enter(*town.street);
    town.Enter(*town.pond);
    EXPECT_EQ(door.goToRoom, town.street);
    EXPECT_EQ(door.startLocation, -1);
}

TEST_F(RoomNavigatorTest, TheMenuStillLeadsIntoTheTownAfterAResetThatCantBegin) {
    town.pond->RoomType = Rooms::Room::RoomTypes::MainMenu;
    const auto& door = MakeDoor<MainMenuNavigator>(nullptr);
    town.Enter(*town.pond);
    town.rooms->OnBeforeReset.Add(town.rooms, [] { throw std::ios_base::failure("The disk is full"); });
    EXPECT_THROW(town.rooms->ResetAllRooms(), std::ios_base::failure);
    EXPECT_TRUE(door.GetGameObject().IsActiveSelf());
}
