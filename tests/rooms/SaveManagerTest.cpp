#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Files.h"
#include "engine/device/MemoryStream.h"
#include "gifts/UnlockedRecords.h"
#include "gifts/skins/SkinRecords.h"
#include "lighting/AmbientRecords.h"
#include "minigames/PrizeRecords.h"
#include "phone/PhoneRecords.h"
#include "rooms/saving/BinaryHeader.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/SimpleFileInterface.h"

using namespace Framework::Core;
using namespace Managers;

class SaveManagerTest : public testing::Test {
protected:
    SaveManagerTest() {
        AppFileInterface::SetFileInterface(&store);
        info.GamesData.push_back({"", "4", "GameData.json", "Bay"});
    }
    ~SaveManagerTest() override { AppFileInterface::SetFileInterface(nullptr); }

    SaveManager& Make() {
        auto& saves = DataAsset::Make<SaveManager>("SaveManager");
        saves.SharingInfo = &info;
        return saves;
    }
    std::string File(const std::string& name) const { return folder / ("Karrow-0.0.1/" + name); }

    TestWorld world;
    TestFolder folder;
    DesktopDevice device{folder / "device"};
    SimpleFileInterface store{folder.path};
    Sharing::SharingInfo& info = DataAsset::Make<Sharing::SharingInfo>("SharingInfo");
};

TEST_F(SaveManagerTest, TheCommonSaveLooksAsTheOtherAppsExpect) {
    SaveManager& saves = Make();
    saves.LoadJsonFiles();
    saves.SetJsonBuildVersion("4");
    EXPECT_EQ(Files::ReadText(File("CommonSave.json")),
              R"({"DeleteAllIndex":0,"SaveIndex":0,"JsonSharingVersion":"0.0.1","GoToRoomInfo":{"roomName":"",)"
              R"("startLocation":0},"buildVersionInfos":[{"bundleId":"karrow.playroom","buildNumber":"4"}],)"
              R"("dailyGiftIndexes":[],"IsDayTime":true,"weatherStateIndex":0,"boughtSkins":[],"roomAmbients":[],)"
              R"("skinStateInfos":[],"gotSkinsFromGames":[],"roomsWithSkins":[],"unlockedDraggablesStatus":[],)"
              R"("shareableVehicleTasksInfos":[],"phoneTasksInfo":[],"savedPhoneTaskInfos":[],)"
              R"("phoneTaskVehiclesCalled":[],"phoneMiniGameHighscoresInfo":[],"metroDestinationBundleId":""})");
    EXPECT_TRUE(Files::Exists(File("Bay/GameData.json")));
}

TEST_F(SaveManagerTest, AppsNoticeEachOthersSavesAndResets) {
    SaveManager &mine = Make(), &theirs = Make();
    info.GamesData.push_back({"", "1", "GameData.json", "Hill"});
    theirs.CurrentListIndex = 1;
    mine.LoadJsonFiles();
    theirs.LoadJsonFiles();
    mine.IncrementSaveIndex();
    EXPECT_FALSE(mine.SaveFilesModified()) << "its own save";
    EXPECT_TRUE(theirs.SaveFilesModified());
    theirs.UpdateSaveIndex();
    theirs.IncrementResetIndex();
    EXPECT_FALSE(theirs.GamesReseted());
    EXPECT_TRUE(mine.GamesReseted());
    mine.UpdateResetIndex();
    EXPECT_FALSE(mine.GamesReseted());
}

TEST_F(SaveManagerTest, ADamagedSaveIsKeptAsideAndStartsAnew) {
    SaveManager& saves = Make();
    saves.LoadJsonFiles();
    Files::ReplaceText(File("CommonSave.json"), R"({"SaveIndex":7})");
    saves.LoadCommon();
    EXPECT_EQ(saves.commonJson.SaveIndex, 7);
    EXPECT_TRUE(saves.commonJson.IsDayTime) << "missing members keep their values";
    for (const char* damaged : {R"({"SaveIndex":9,"Jso)", "\xFF\x00\x01"}) {
        Files::ReplaceText(File("CommonSave.json"), damaged);
        saves.LoadCommon();
        EXPECT_TRUE(world.TakeLog("is damaged")) << damaged;
        EXPECT_EQ(saves.commonJson.SaveIndex, 7);
        EXPECT_EQ(Files::ReadText(File("CommonSave.json.damaged")), damaged);
        saves.LoadCommon();
    }
    Files::ReplaceText(File("CommonSave.json"), "");
    saves.LoadCommon();
    EXPECT_EQ(saves.commonJson.SaveIndex, 7);
}

TEST_F(SaveManagerTest, OldSavesAreWipedAndTheSmallOnesStay) {
    SaveManager& saves = Make();
    saves.LoadJsonFiles();
    EXPECT_FALSE(saves.ShouldDeleteSave()) << "no entry yet";
    const std::pair<const char*, bool> versions[] = {
        {"3", true}, {"4", false}, {"5", false}, {"0", false}, {"?", false}};
    for (const auto& [recorded, isOld] : versions) {
        saves.commonJson.buildVersionInfos = {{"karrow.playroom", recorded}};
        EXPECT_EQ(saves.ShouldDeleteSave(), isOld) << recorded;
    }
    saves.GetRoomsPath();
    for (const char* name : {"Rooms/-1234.room", "DiskAssets.ASSET", "DiskAssets.lock", "Bay/note.JSON", "old.append"})
        Files::ReplaceText(File(name), "x");
    saves.SetLastLoadedRoom("Kitchen");
    saves.DeleteSaveFiles();
    EXPECT_EQ(saves.GetLastLoadedRoom(), "");
    std::vector<std::string> left;
    for (const std::string& file : Files::ListFiles(File(""), Files::Levels::All))
        left.push_back(file.substr(File("").size()));
    EXPECT_EQ(left, (std::vector<std::string>{"Bay/GameData.json", "Bay/note.JSON", "CommonSave.json",
                                              "DiskAssets.ASSET", "DiskAssets.lock"}));
}

TEST_F(SaveManagerTest, RecordsOfTheTown) {
    SaveManager& saves = Make();
    saves.freemiumFeatureJsonData.powerupCount[PowerupType::PopItBomb] = 3;
    PrizeRecords(saves).AddPowerUp(PowerupType::PopItBomb, -5);
    PrizeRecords(saves).AddPowerUp(PowerupType::BirdsSound, -5);
    EXPECT_EQ(PrizeRecords(saves).GetPowerupCount(PowerupType::PopItBomb), 0);
    EXPECT_EQ(PrizeRecords(saves).GetPowerupCount(PowerupType::BirdsSound), -5);
    PrizeRecords(saves).SaveMiniGameProgress("taxi", 9);
    PrizeRecords(saves).SaveMiniGameProgress("taxi", 2);
    EXPECT_EQ(PrizeRecords(saves).GetMiniGameProgress("taxi"), 2);
    EXPECT_EQ(PrizeRecords(saves).GetMiniGameProgress("bus"), 0);
    PhoneRecords(saves).SetMiniGameHighScore("taxi", 9);
    PhoneRecords(saves).SetMiniGameHighScore("taxi", 2);
    EXPECT_EQ(PhoneRecords(saves).GetMiniGameHighScore("taxi"), 2);

    auto& boat = DataAsset::Make<KeyTag>("boat");
    UnlockedRecords(saves).UnlockDraggable(boat);
    EXPECT_TRUE(UnlockedRecords(saves).IsDraggableBought(boat));
    EXPECT_FALSE(UnlockedRecords(saves).IsDraggableDelivered(boat));
    UnlockedRecords(saves).SetDeliveredStatus("boat", true);
    EXPECT_TRUE(UnlockedRecords(saves).IsDraggableDelivered(boat));

    auto& hat = DataAsset::Make<SkinTag>("hat");
    SkinRecords(saves).BuySkin({"hat", "Kitchen", "a"});
    SkinRecords(saves).BuySkin({"hat", "Street", "b"});
    EXPECT_EQ(SkinRecords(saves).GetBoughtSkins().size(), 1u);
    EXPECT_FALSE(SkinRecords(saves).IsSkinDelivered(hat));
    SkinRecords(saves).SetSkinStateInfos({{"Mia", {"hat"}, 0}});
    SkinRecords(saves).DeleteJsonSkin(hat);
    EXPECT_TRUE(SkinRecords(saves).IsSkinBought(hat) && SkinRecords(saves).IsSkinDelivered(hat));
    PrizeRecords(saves).AddClaimedSkinTags({&hat, &hat});
    PrizeRecords(saves).RemoveClaimedSkinTag(hat);
    EXPECT_EQ(saves.freemiumFeatureJsonData.claimedSkinTags.size(), 1u);
    SkinRecords(saves).AddBundleIdForReceivedGifts("karrow.farm");
    EXPECT_TRUE(SkinRecords(saves).RemoveBundleIdForReceivedGifts("karrow.farm"));
    EXPECT_FALSE(SkinRecords(saves).ReceivedSkinsFromGame("karrow.farm"));

    AmbientRecords(saves).SetJsonRoomAmbient({"Pond", 0.5f});
    AmbientRecords(saves).SetJsonRoomAmbient({"Pond", 1});
    EXPECT_EQ(saves.commonJson.roomAmbients.size(), 1u);
    AmbientRecords(saves).DeleteJsonRoomAmbient({"Pond", 0});
    EXPECT_FALSE(AmbientRecords(saves).IsRoomAmbientInJson("Pond"));

    EXPECT_EQ(saves.SaveCustomJson("Tails", AppNavGoToRoomInfo{"Pond", 0.5f}), "");
    AppNavGoToRoomInfo loaded;
    EXPECT_EQ(saves.LoadCustomJson("Tails", loaded), "");
    EXPECT_EQ(loaded.roomName, "Pond");
    EXPECT_TRUE(Files::Exists(File("BayTails.json")));
    EXPECT_NE(saves.LoadCustomJson("Fins", loaded), "");
}

TEST_F(SaveManagerTest, ASinglePhoneTaskCanBeTakenBack) {
    SaveManager& saves = Make();
    PhoneRecords phone(saves);
    for (const char* id : {"taxi", "bus"}) {
        phone.SavePhoneTask(id, "karrow.farm", ScreenType::Apps, true, false);
        for (const char* bundle : {"karrow.farm", "karrow.beach"}) phone.SaveVehicleTaskInfo(id, bundle);
    }
    PhoneTaskInfo taxi;
    taxi.taskId = "taxi";
    phone.RemovePhoneTask(taxi);
    phone.RemoveTaskToCalledList("taxi");
    phone.RemoveVehicleTaskInfo("taxi");
    saves.LoadCommon();
    for (const auto& [id, isKnown] : {std::pair("taxi", false), {"bus", true}}) {
        EXPECT_EQ(phone.PhoneTaskExistsInJson(id), isKnown) << id;
        EXPECT_EQ(phone.PhoneTaskWasCalledAtLeastOnce(id), isKnown) << id;
        EXPECT_EQ(phone.IsTaskUnderWay(id), isKnown) << id;
    }
}

TEST_F(SaveManagerTest, LeavesOtherFilesAlone) {
    SaveManager& saves = Make();
    saves.LoadJsonFiles();
    Files::DeleteFolder(File(""));
    SimpleFileInterface other(folder / "other");
    AppFileInterface::SetFileInterface(&other);
    EXPECT_THROW(saves.LoadCommon(), std::ios_base::failure);
    EXPECT_FALSE(Files::FolderExists(File("")));
}

TEST(BinaryHeaderTest, IsReadOnlyWhereAllOfItIsThere) {
    MemoryStream stream;
    ShareableObjectBinaryHeader header;
    header.CurrentRoomIdentifier = 7;
    BinaryHeader::Write(stream, header);
    EXPECT_EQ(stream.bytes, (std::vector<uint8_t>{255, 255, 255, 255, 255, 255, 255, 255, 255, 7, 0, 0, 0}));
    ShareableObjectBinaryHeader read;
    stream.Seek(0);
    EXPECT_TRUE(BinaryHeader::Read(stream, read));
    EXPECT_EQ(read.CurrentRoomIdentifier, 7);
    stream.Seek(0);
    ShareableObjectBinaryHeader other(5);
    EXPECT_FALSE(BinaryHeader::Read(stream, other));
    stream.bytes.resize(9);
    stream.Seek(0);
    EXPECT_FALSE(BinaryHeader::Skip(stream, read));
}
