#include "online/StreetRoom.h"

#include "engine/device/Files.h"
#include "rooms/TestTown.h"

using namespace Framework::Core;

/// Three apps: this one, a sibling, and one that nobody has.
class StreetRoomTest : public testing::Test {
protected:
    static TestTown::Options WithSiblings(const std::string& folder) {
        TestTown::Options options;
        options.bundle = "karrow.own";
        options.makeManager = [folder]() -> ManagerBase& {
            const std::string content = Device::Get().GetPrivateFolder() + "/content";
            Files::CreateFolder(content + "/texts/StreetData");
            Files::ReplaceText(content + "/texts/StreetData/data.json",
                               R"([{"id": 1, "identifier": "karrow.own"}, {"id": 2, "identifier": "karrow.sibling"},)"
                               R"( {"id": 3, "identifier": "karrow.none"}])");
            Resources::Get().SetFolder(content);
            Services::GameData::GamesData::Create();
            return DataAsset::Make<AppManager>("AppManager");
        };
        return options;
    }

    StreetRoomTest() {
        town.device.platform = Platform::Android;
        street.LeftLimit = -5;
        street.RightLimit = 5;
        street.roomSettingOverrides = {{1, {0, 40}, 0.5f}, {2, {0, 80}, 0.75f}, {3, {0, 120}, 0.9f}};
        street.InitializeRoom(*town.rooms);
    }

    TestFolder folder;
    TestTown town{folder.path, WithSiblings(folder.path)};
    StreetRoom& street = DataAsset::Make<StreetRoom>("Long street");
};

TEST_F(StreetRoomTest, ReachesAsFarAsTheAppsThatAreThere) {
    town.rooms->OnBeforeRoomLoaded(&street);
    EXPECT_EQ(street.RightLimit, 5) << "no app is known to be there";
    town.device.installedPackages = {"karrow.own", "karrow.sibling"};
    town.rooms->OnBeforeRoomLoaded(town.kitchen);
    EXPECT_EQ(street.RightLimit, 5) << "another room";
    street.LeftLimit = 0;
    town.rooms->OnBeforeRoomLoaded(&street);
    EXPECT_EQ(street.GetArea().width, 80);
    EXPECT_EQ(street.CameraPositionInRoom, 0.25f);
    // Doors and saves count along the own stretch.
    EXPECT_EQ(street.CalculateRealPercentageFromPosition(20), 0.5f);
    EXPECT_EQ(street.CalculateRealPositionPercentage(0.5f), 0.25f);
    town.device.installedPackages = {"karrow.own"};
    town.rooms->OnBeforeRoomLoaded(&street);
    EXPECT_EQ(street.GetArea().width, 40);
    EXPECT_EQ(street.CameraPositionInRoom, 0.5f);
}

TEST_F(StreetRoomTest, TheAppManagerKnowsThisAppWhateverTheDeviceSays) {
    const auto& apps = *FindManager<AppManager>();
    EXPECT_TRUE(apps.IsActiveGame(1) && apps.IsActiveGame("karrow.own"));
    EXPECT_FALSE(apps.IsAppInstalled(1) || apps.IsActiveGame(2) || apps.IsActiveGame(7) || apps.IsAppPublished(1));
    EXPECT_EQ(apps.GetIdentifierFromGameId(2), "karrow.sibling");
    EXPECT_EQ(apps.GetIdentifierFromGameId(0) + std::to_string(apps.GetGameIdFromIdentifier("")), "0");
    EXPECT_FALSE(apps.FindAppById(7) || apps.OpenApp(7) || apps.OpenApp(2));
}
