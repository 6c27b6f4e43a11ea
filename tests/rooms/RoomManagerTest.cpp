#include "rooms/RoomManager.h"

#include "rooms/TestTown.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

class RoomManagerTest : public testing::Test {
protected:
    /// Another app of the group that has the rooms while this one is put aside.
    Managers::SaveManager& OtherApp() {
        auto& other = DataAsset::Make<Managers::SaveManager>("other");
        auto& info = DataAsset::Make<Sharing::SharingInfo>("other info");
        info.GamesData.push_back({"", "1", "GameData.json", "Other"});
        other.SharingInfo = &info;
        other.LoadJsonFiles();
        return other;
    }
    /// Writes down what the room manager tells from now on.
    void Listen() {
        auto& rooms = *town.rooms;
        auto note = [this](const char* what) {
            return [this, what](Rooms::Room* room) { events.push_back(what + (" " + room->GetName())); };
        };
        rooms.OnRoomBeforeSave.Add(&rooms, note("save"));
        rooms.OnBeforeRoomLoaded.Add(&rooms, note("load"));
        rooms.OnRoomLoaded.Add(&rooms, note("loaded"));
        rooms.OnLoadingScreenShow.Add(&rooms, [this] { events.push_back("show"); });
        rooms.OnLoadingScreenHide.Add(&rooms, [this] { events.push_back("hide"); });
        // As things do that know only the base of the manager.
        Managers::RoomManagerBase& base = rooms;
        base.OnSimpleUnfocusFocus.Add(&rooms, [this] { events.push_back("back"); });
    }

    TestFolder folder;
    TestTown town{folder.path};
    Names events;
};

TEST_F(RoomManagerTest, TellsTheStepsOfASwitch) {
    Listen();
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, 0.5f);
    town.rooms->SaveUnloadAndGoToRoom(town.pond, 0.5f);
    town.Wait();
    EXPECT_EQ(events, (Names{"show", "show", "save Street", "load Kitchen", "hide", "loaded Kitchen"}))
        << "of two wishes in one frame the first counts";
    events.clear();
    town.rooms->SaveUnloadAndGoToRoom("Nowhere", -1);
    EXPECT_TRUE(town.world.TakeLog("could not load room with name: Nowhere."));
    town.Wait();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_EQ(town.saves->GetLastLoadedRoom(), "Street");
}

TEST_F(RoomManagerTest, ARoomThatWasLeftForAnotherAppComesBack) {
    const Names things = town.GetThings();
    town.Find("Street 1")->GetTransform().SetPosition({3, 1});
    for (const bool isLeft : {true, false}) {
        if (isLeft) town.rooms->SaveAndUnloadCurrentRoom();
        town.rooms->ReloadCurrentRoom();
        town.Wait();
        EXPECT_EQ(town.GetThings(), things);
        EXPECT_EQ(town.Find("Street 1")->GetTransform().GetPosition(), Vector3(3, 1));
    }
}

TEST_F(RoomManagerTest, ALittleBreakChangesNothing) {
    GameObject* thing = town.Find("Street 1");
    Listen();
    town.PutAside();
    EXPECT_FALSE(town.rooms->GetAssetDatabase()->IsLocked());
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, 0);
    EXPECT_TRUE(town.world.TakeLog("AssetDatabase is not locked"));
    town.world.StepFrames(4);
    town.ComeBack();
    EXPECT_TRUE(town.rooms->GetAssetDatabase()->IsLocked());
    EXPECT_EQ(town.Find("Street 1"), thing);
    EXPECT_EQ(events, (Names{"show", "save Street", "show", "show", "back", "hide"}));
}

TEST_F(RoomManagerTest, WhoeverFailsTheRoomIsSavedAndOthersMayHaveIt) {
    town.rooms->OnRoomBeforeSave.Add(town.rooms, [](Rooms::Room*) { throw std::runtime_error("a gadget"); });
    town.Find("Street 1")->GetTransform().SetPosition({9, 9});
    town.PutAside();
    EXPECT_TRUE(town.world.TakeLog("a gadget"));
    EXPECT_FALSE(town.rooms->GetAssetDatabase()->IsLocked());
    OtherApp().IncrementSaveIndex();
    town.ComeBack();
    EXPECT_EQ(town.Find("Street 1")->GetTransform().GetPosition(), Vector3(9, 9, 0));
}

TEST_F(RoomManagerTest, ALoadThatWasCutShortIsMadeUpFor) {
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, -1);
    for (int i = 0; i < 20 && !town.rooms->IsLoadingRoom(); ++i) town.world.StepFrames();
    ASSERT_TRUE(town.rooms->IsLoadingRoom());
    town.PutAside();
    EXPECT_FALSE(town.rooms->IsLoadingRoom());
    Listen();
    town.ComeBack();
    EXPECT_EQ(std::count(events.begin(), events.end(), "loaded Kitchen"), 1);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
}

TEST_F(RoomManagerTest, FindsWhatOtherAppsHaveDone) {
    town.PutAside();
    OtherApp().IncrementSaveIndex();
    Listen();
    town.ComeBack();
    EXPECT_EQ(events, (Names{"show", "load Street", "hide", "loaded Street"})) << "somebody saved: the room comes anew";

    for (const auto& [wanted, room] : {std::pair{"Pond", town.pond}, {"Moon", town.street}}) {
        town.PutAside();
        Managers::SaveManager& other = OtherApp();
        other.SetGoToRoomInfo(wanted, 0.5f);
        other.IncrementSaveIndex();
        town.ComeBack();
        EXPECT_EQ(town.rooms->GetCurrentRoom(), room) << wanted;
        EXPECT_EQ(town.saves->GetGoToRoomNameJSON(), "");
    }
    EXPECT_TRUE(town.world.TakeLog("could not load room with name: ."));

    Object::DestroyNow(town.Find("Street 1"));
    town.PutAside();
    Managers::SaveManager& other = OtherApp();
    other.DeleteSaveFiles();
    other.IncrementResetIndex();
    town.street->RoomType = Rooms::Room::RoomTypes::MainMenu;
    town.ComeBack();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_FALSE(town.saves->GamesReseted());
}

TEST_F(RoomManagerTest, AFullDeviceKeepsTheChildInTheRoom) {
    int told = 0;
    RoomManager::ShowNoSpacePopup.Add(town.rooms, [&] { return ++told > 0; });
    town.device.freeStorageMegabytes = 99;
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_EQ(told, 1);
    town.device.freeStorageMegabytes = 100;
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.kitchen);
}

TEST_F(RoomManagerTest, AParcelThatComesAfterAResetIsNotMistakenForAnOldOne) {
    for (int i = 0; i < 2; ++i) {
        // The kitchen has not been visited yet, and is not saved before everything starts anew.
        town.Carry(*town.Find("Street 1"), *town.kitchen);
        EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Street 1"}));
        town.rooms->ResetAllRooms();
        town.Enter(*town.street);
    }
}

TEST_F(RoomManagerTest, AResetBringsEverythingBack) {
    town.Carry(*town.Find("Street 1"), *town.kitchen);
    town.rooms->ResetAllRooms();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), nullptr);
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"}));
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
}

TEST(SharedRoomsTest, OnlyTheFirstOfSeveralUpdatesEmptiesThem) {
    TestFolder folder;
    const auto findsItInTheKitchen = [&](const char* app, const char* version) {
        TestTown town(folder.path, {.bundle = app, .buildVersion = version});
        town.Enter(*town.kitchen);
        const bool isThere = town.Find("Street 1");
        town.Enter(*town.street);
        if (!isThere) town.Carry(*town.Find("Street 1"), *town.kitchen);
        return isThere;
    };
    EXPECT_FALSE(findsItInTheKitchen("town.playroom", "1"));
    for (const char* app : {"town.playroom", "town.farm", "town.bay"}) EXPECT_TRUE(findsItInTheKitchen(app, "1"));
    EXPECT_FALSE(findsItInTheKitchen("town.farm", "2"));
    for (const char* app : {"town.playroom", "town.farm", "town.bay"})
        EXPECT_TRUE(findsItInTheKitchen(app, "2")) << app;
    EXPECT_FALSE(findsItInTheKitchen("town.bay", "3"));
    // One that is older than the rooms has left its own things in them.
    EXPECT_TRUE(findsItInTheKitchen("town.farm", "2"));
    EXPECT_FALSE(findsItInTheKitchen("town.farm", "3"));
}

TEST_F(RoomManagerTest, WhatEndsInTheMomentOfTheReturnHidesNoOtherAppsSave) {
    town.PutAside();
    OtherApp().IncrementSaveIndex();
    Listen();
    town.device.SendPause(false);
    town.saves->SaveCommon();  // a taxi has just left
    town.Wait();
    EXPECT_EQ(events, (Names{"show", "load Street", "hide", "loaded Street"}));
}

TEST_F(RoomManagerTest, WaitsForTheAppThatHasTheRooms) {
    town.PutAside();
    auto lock = town.store.CreateLockFile(folder / "files/Karrow-0.0.1/DiskAssets.lock");
    lock->Lock();
    Listen();
    town.ComeBack();
    EXPECT_EQ(events, Names{"show"});
    OtherApp().SetMetroDestinationBundleId("town.farm");
    town.world.StepFrames();
    town.saves->SaveCommon();  // something has ended meanwhile
    lock = nullptr;
    town.Wait();
    EXPECT_EQ(events, (Names{"show", "back", "hide"}));
    EXPECT_EQ(town.saves->GetMetroDestinationBundleId(), "town.farm");
}
