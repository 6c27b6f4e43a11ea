#include "rooms/RoomsContainer.h"

#include <gtest/gtest.h>

#include "TestWorld.h"
#include "engine/content/TestContent.h"
#include "rooms/RoomManager.h"

using namespace Framework::Core;

TEST(RoomsContainer, ARoomIsOneFile) {
    TestWorld world;
    Tests::TestContent content;
    content.Write("assets/rooms/Den.json", R"({"class": "Room", "PlaceInList": 2, "SaveHierarchy": "den"})");
    content.Write("assets/rooms/Barn.json", R"({"class": "Room", "PlaceInList": 1, "SaveHierarchy": "bran"})");
    content.Write(
        "assets/rooms/Cave.json",
        R"({"class": "Room", "PlaceInList": 3, "SaveHierarchy": "den", "ContainerNoRef": "Resources/Lost.asset"})");
    content.Write("scenes/den.json", R"([{"name": "door", "RoomNavigator": {"goToRoom": "Barn"}}])");
    content.Write("assets/RoomManager.json", R"({"RoomManager": {"roomFolder": "rooms"}})");
    content.Write("assets/TownContainer.json", R"({"class": "RoomsContainer", "roomFolder": "rooms"})");

    std::vector<std::string> names;
    for (const Ref<Room>& room : Resources::Get().Load<Managers::RoomManager>("RoomManager")->Rooms)
        names.push_back(room->GetName());
    EXPECT_EQ(names, (std::vector<std::string>{"Barn", "Den", "Cave"}));

    const auto* container = Resources::Get().Load<ResourcesContainer>("TownContainer");
    ASSERT_NE(container, nullptr);
    ASSERT_EQ(container->Entries.size(), 1u);
    EXPECT_EQ(ResourcesContainer::GetIdentity(*container->Entries[0].Asset), "Room:Barn");
    // Mistakes are told with room and file.
    EXPECT_TRUE(world.TakeLog("The room Barn (content/assets/rooms/Barn.json) names a scene that is not there: bran"));
    EXPECT_TRUE(world.TakeLog(
        "The room Cave (content/assets/rooms/Cave.json) names a container that is not there: Resources/Lost.asset"));
}
