#include "rooms/sharing/Shareable.h"

#include "engine/device/Files.h"
#include "rooms/ShareableParts.h"
#include "rooms/TestTown.h"
#include "rooms/sharing/ShareableFiles.h"
#include "rooms/sharing/ShareableLoader.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

class ShareableTest : public testing::Test {
protected:
    std::vector<std::string> ListFiles() const {
        return Files::ListFiles(folder / "files/Karrow-0.0.1/SharableObjects");
    }
    RoomSaver& Saver() { return town.rooms->GetCurrentRoom()->GetRoomSaver(); }

    TestFolder folder;
    TestTown town{folder.path, {.shares = true}};
};

TEST_F(ShareableTest, TheHeaderTellsWhatIsInside) {
    GameObject& cup = *town.Find("Street 2");
    auto& shareable = *cup.GetComponent<Shareable>();
    shareable.ShareOptions = ShareableFlags::ItemToTransfer;
    shareable.SetFavorite(1);
    shareable.shareableTag = &DataAsset::Make<ShareableTag>("Cup");
    Saver().SaveShareableToDisk(cup);
    const int32_t identifier = town.rooms->GetAssetDatabase()->GetIdentifier(cup.GetInstanceId());
    const std::vector<uint8_t> bytes =
        Files::Read(folder / ("files/Karrow-0.0.1/SharableObjects/" + std::to_string(identifier) + ".share"));
    const int32_t numbers[] = {town.street->GetRoomIdentifier(), identifier, -2, 1, 6};
    ASSERT_GT(bytes.size(), 30u);
    EXPECT_EQ(std::memcmp(bytes.data(), numbers, 20), 0);
    EXPECT_EQ(std::memcmp(bytes.data() + 20, "C\0u\0p\0", 6), 0);
}

TEST_F(ShareableTest, OthersAreCalledFromTheirRooms) {
    EXPECT_EQ(ListFiles().size(), 1u);
    EXPECT_EQ(Saver().LoadShareable(town.GetTag("Street 2")), nullptr) << "it is here";
    town.Enter(*town.kitchen);
    GameObject* called = Saver().LoadShareable(town.GetTag("Street 2"));
    ASSERT_NE(called, nullptr);
    EXPECT_EQ(Saver().LoadShareable(town.GetTag("Street 2")), nullptr) << "it has come already";
    // Nobody keeps it: it is still at home.
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), (Names{"Street 1", "Street 2"}));
    town.Enter(*town.kitchen);
    town.world.scenes.MoveToScene(*Saver().LoadShareable(town.GetTag("Street 2")), town.kitchen->GetSaveScene());
    town.Enter(*town.street);
    EXPECT_EQ(town.GetThings(), Names{"Street 1"});
    town.Enter(*town.kitchen);
    EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2", "Street 2"}));
}

TEST_F(ShareableTest, WhatOneHasLostElsewhereDoesNotLieAboutAtHome) {
    GameObject::Create("hair", &town.Find("Street 2")->GetTransform());
    town.Enter(*town.kitchen);
    GameObject& visitor = *Saver().LoadShareable(town.GetTag("Street 2"));
    town.world.scenes.MoveToScene(visitor, town.kitchen->GetSaveScene());
    Object::DestroyNow(&visitor.GetTransform().FindChild("hair")->GetGameObject());
    town.Enter(*town.street);
    EXPECT_FALSE(town.world.scenes.FindObject("hair"));
}

TEST_F(ShareableTest, WhatIsInsideAnotherHasNoFileOfItsOwn) {
    town.Find("Street 1")->AddComponent<Shareable>();
    town.Find("Street 2")->GetTransform().SetParent(&town.Find("Street 1")->GetTransform());
    town.Enter(*town.kitchen);
    EXPECT_EQ(ListFiles().size(), 2u) << "one from the street, one from here";
}

TEST_F(ShareableTest, CharactersComeByTheirPage) {
    GameObject& mia = *town.Find("Street 2");
    mia.GetComponent<Shareable>()->ShareOptions = ShareableFlags::Character;
    auto& person = mia.AddComponent<Tests::Person>();
    Saver().SaveShareableToDisk(mia);
    EXPECT_EQ(person.saves, 11);
    town.Enter(*town.kitchen);
    EXPECT_EQ(Saver().LoadCharactersForCategory(2, false).size(), 0u);
    EXPECT_EQ(Saver().LoadCharactersForCategory(3, true).size(), 0u) << "no favourite";
    EXPECT_EQ(Saver().LoadCharactersForCategory(3, false).size(), 1u);
    Saver().EmptyShareablesDictionary();
    EXPECT_NE(Saver().LoadCharacter("Street 2"), nullptr);
}

TEST_F(ShareableTest, DamagedFilesAndStrangeNamesAreLeftAlone) {
    town.Enter(*town.kitchen);
    const std::string shared = folder / "files/Karrow-0.0.1/SharableObjects/";
    Files::ReplaceText(shared + "999999.share", "x");
    std::vector<std::string> faults;
    Sharing::ShareableLoader::SetReporter([&](const std::string& fault) { faults.push_back(fault); });
    EXPECT_NE(Saver().LoadShareable(town.GetTag("Street 2")), nullptr);
    Sharing::ShareableLoader::SetReporter(nullptr);
    ASSERT_EQ(faults.size(), 1u) << "the makers of the app learn of it";
    EXPECT_TRUE(faults[0].starts_with("$$$ ") && faults[0].find('/') == std::string::npos) << faults[0];
    EXPECT_TRUE(town.world.TakeLog("999999.share"));
    Files::ReplaceText(folder / "files/secret.task", "x");
    for (const char* name : {"", "..", "../../secret", "a/b", "a\\b"}) {
        EXPECT_FALSE(ShareableFiles::IsFileName(name));
        EXPECT_EQ(Saver().LoadShareableTask(name), nullptr);
        EXPECT_TRUE(town.world.TakeLog("can't be named"));
    }
}

TEST_F(ShareableTest, AFavouriteStaysOneThoughItIsOnlyShown) {
    const auto show = [&] { return Saver().LoadShareable(town.GetTag("Street 2")); };
    town.Enter(*town.kitchen);
    GameObject& shown = *show();
    shown.GetTransform().SetPosition({-9999, 0});
    shown.GetComponent<Shareable>()->SetFavorite(1);
    Saver().SaveFavoriteToDisk(shown);
    town.Enter(*town.pond);
    EXPECT_EQ(Saver().LoadCharactersForCategory(0, true).size(), 1u) << "its file tells it, after the room was left";
    town.Enter(*town.street);
    EXPECT_EQ(town.Find("Street 2")->GetComponent<Shareable>()->GetFavorite(), 1u) << "and so does its room";
    EXPECT_EQ(town.Find("Street 2")->GetTransform().GetPosition(), Vector3(2, 2, 0));
    town.Enter(*town.kitchen);
    EXPECT_EQ(show()->GetComponent<Shareable>()->GetFavorite(), 1u);
}
