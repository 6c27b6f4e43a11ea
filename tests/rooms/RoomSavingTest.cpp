#include "engine/device/Files.h"
#include "rooms/TestTown.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "rooms/navigation/RoomSpawnPoint.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

class RoomSavingTest : public testing::Test {
protected:
    TestFolder folder;
};

TEST_F(RoomSavingTest, EverythingStandsWhereItWasLeft) {
    {
        TestTown town(folder.path);
        EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
        town.Find("Street 1")->GetTransform().SetPosition({7, 3});
        town.Enter(*town.kitchen);
        EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
        town.Enter(*town.street);
        EXPECT_EQ(town.Find("Street 1")->GetTransform().GetPosition(), Vector3(7, 3, 0));
        town.Find("Street 2")->GetTransform().SetParent(&town.Find("Street 1")->GetTransform());
        town.PutAside();
        // The battery dies: nobody says goodbye.
    }
    TestTown town(folder.path);
    ASSERT_TRUE(town.Find("Street 1/Street 2") || town.Find("Street 2"));
    EXPECT_EQ(town.Find("Street 2")->GetTransform().GetParent(), &town.Find("Street 1")->GetTransform());
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
}

TEST_F(RoomSavingTest, ThingsGoThroughDoors) {
    TestTown town(folder.path);
    town.Carry(*town.Find("Street 1"), *town.kitchen);
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Street 1"}));
    EXPECT_EQ(town.Find("Street 1")->GetTransform().GetPosition().x, 5) << "where one comes from there";
    EXPECT_FALSE(town.Find("Street 1")->GetComponent<GoToSpawnPoint>());
    EXPECT_TRUE(Files::Exists(town.RoomFile(*town.kitchen, ".append"))) << "until the room is saved";
    town.Carry(*town.Find("Street 1"), *town.street);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
    EXPECT_FALSE(Files::Exists(town.RoomFile(*town.kitchen, ".append")));
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
}

TEST_F(RoomSavingTest, NothingArrivesBeyondTheEndOfARoom) {
    TestTown* current = nullptr;
    TestTown::Options options;
    options.furnish = [&](GameObject& root, const std::string& room) {
        if (room != "Kitchen") return;
        root.GetTransform().SetLocalPosition({2, 1});
        auto& point = root.AddComponent<RoomSpawnPoint>();
        point.originalRoom = current->street;
        point.beginFall = false;
    };
    TestTown town(folder.path, options);
    current = &town;
    town.kitchen->RightLimit = 4;
    town.Carry(*town.Find("Street 1"), *town.kitchen);
    EXPECT_EQ(town.Find("Street 1")->GetTransform().GetPosition().x, 2) << "the first place lies at 5";
}

TEST_F(RoomSavingTest, TheFirstInhabitantsAreWrittenDownOnce) {
    TestTown town(folder.path);
    const std::string list = town.RoomFile(*town.street, ".ids");
    const std::vector<uint8_t> first = Files::Read(list);
    EXPECT_FALSE(first.empty());
    Object::DestroyNow(town.Find("Street 1"));
    town.Enter(*town.kitchen);
    EXPECT_EQ(Files::Read(list), first);
    // A thing from the street that got lost in the kitchen goes home.
    town.Enter(*town.street);
    GameObject& thing = *town.Find("Street 2");
    const int32_t identifier = town.rooms->GetAssetDatabase()->GetIdentifier(thing.GetInstanceId());
    town.Carry(thing, *town.kitchen);
    town.kitchen->AddToDestroyList(identifier, *town.Find("Street 2"));
    town.Enter(*town.pond);
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), Names{"Street 2"});
}

TEST_F(RoomSavingTest, DamagedParcelsAreLostAlone) {
    TestTown town(folder.path);
    town.Carry(*town.Find("Street 1"), *town.kitchen);
    town.Enter(*town.street);
    // Sent on before the first visit to the pond.
    town.street->GetRoomSaver().MoveGameObjectToRoom(*town.Find("Street 2"), "Pond");
    std::filesystem::resize_file(town.RoomFile(*town.pond, ".append"), 50);
    town.Enter(*town.pond);
    EXPECT_TRUE(town.world.TakeLog("is damaged"));
    EXPECT_EQ(town.GetThings(), (Names{"Pond 1", "Pond 2"}));
    EXPECT_EQ(town.pond->GetSaveScene().GetRoots().size(), 5u) << "nothing half-made is left";
}

TEST_F(RoomSavingTest, RoomsThatNobodyCanReadAnyMoreStartAnew) {
    {
        TestTown town(folder.path);
        town.Carry(*town.Find("Street 1"), *town.kitchen);
        town.Enter(*town.street);
    }
    std::filesystem::resize_file(folder / "files/Karrow-0.0.1/DiskAssets.asset", 0);
    TestTown town(folder.path);
    EXPECT_TRUE(town.world.TakeLog("Error in asset database"));
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
}

TEST_F(RoomSavingTest, DamagedFilesCostWhatWasInThem) {
    const struct {
        const char* extension;
        size_t kept;  // bytes
        Names things;
        size_t zeros = 0;  // behind them
    } cases[] = {
        {".room", 0, {"Kitchen 1", "Kitchen 2"}},   {".room", 3, {"Kitchen 1", "Kitchen 2"}},
        {".room", 300, {"Kitchen 1", "Kitchen 2"}}, {".room", 0, {"Kitchen 1", "Kitchen 2"}, 56},
        {".ids", 0, {"Kitchen 2", "Street 1"}},     {".ids", 7, {"Kitchen 2", "Street 1"}},
    };
    for (const auto& [extension, kept, things, zeros] : cases) {
        SCOPED_TRACE(extension + std::to_string(kept) + " " + std::to_string(zeros));
        TestFolder own;
        {
            TestTown town(own.path);
            town.Carry(*town.Find("Street 1"), *town.kitchen);
            Object::DestroyNow(town.Find("Kitchen 1"));
            town.Enter(*town.street);
            const std::string file = town.RoomFile(*town.kitchen, extension);
            std::filesystem::resize_file(file, kept);
            std::filesystem::resize_file(file, kept + zeros);
        }
        TestTown town(own.path);
        town.Enter(*town.kitchen);
        EXPECT_EQ(town.GetThings(), things);
        EXPECT_EQ(town.world.TakeLog("is damaged"), std::string(".room") == extension);
        town.Enter(*town.pond);
        town.Enter(*town.kitchen);
        EXPECT_EQ(town.GetThings(), things);
    }
}

TEST_F(RoomSavingTest, VisitorsOutliveTheRoomsFile) {
    for (const bool isMissing : {false, true}) {
        SCOPED_TRACE(isMissing);
        TestFolder own;
        std::string file;
        {
            TestTown town(own.path, {.shares = true});
            town.Carry(*town.Find("Street 2"), *town.kitchen);
            town.Carry(*town.Find("Kitchen 2"), *town.pond);
            town.Enter(*town.street);
            file = town.RoomFile(*town.kitchen, ".room");
        }
        isMissing ? Files::Delete(file) : std::filesystem::resize_file(file, 100);
        for (int visit = 0; visit < 3; ++visit) {
            TestTown town(own.path, {.shares = true});
            EXPECT_EQ(town.Inspect(), "");
            town.Enter(*town.kitchen);
            EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Street 2"}));
            EXPECT_EQ(town.world.TakeLog("is damaged"), !isMissing && !visit);
        }
    }
}

TEST_F(RoomSavingTest, WhoLosesItsCarrierToADeathGoesHome) {
    {
        TestTown town(folder.path);
        town.Enter(*town.kitchen);
        town.Carry(*town.Find("Kitchen 1"), *town.pond);
        town.Find("Kitchen 1")->GetTransform().SetParent(&town.Find("Pond 1")->GetTransform());
        town.Enter(*town.street);
        town.Enter(*town.pond);
        town.Find("Kitchen 1")->GetTransform().SetParent(nullptr);
        // The power goes between the two saves of a door.
        town.pond->GetRoomSaver().MoveGameObjectToRoom(*town.Find("Pond 1"), "Street");
    }
    TestTown town(folder.path);
    EXPECT_EQ(town.Inspect(), "");
}

TEST_F(RoomSavingTest, WhoLeavesMayComeBack) {
    TestTown town(folder.path);
    for (TestTown::Room* room : {town.kitchen, town.street, town.kitchen, town.street})
        town.Carry(*town.Find("Street 1"), *room);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
}
