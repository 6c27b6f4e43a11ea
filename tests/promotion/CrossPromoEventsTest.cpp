#include <thread>

#include "engine/device/FileStream.h"
#include "engine/device/LocalSocket.h"
#include "promotion/IOSAppGroupInstallTracker.h"
#include "promotion/PromotionFixture.h"

using namespace Services;

class CrossPromoEventsTest : public PromotionFixture {
protected:
    CrossPromoEventsTest() { files["karrow.playroom.json"] = Configuration(""); }

    static ResolvedGameInfo MakeGame(const std::string& name, const std::string& link = "") {
        ResolvedGameInfo game;
        if (!link.empty()) {
            StringDynamicProperty& own = game.Reference.StringOptions.emplace_back();
            own.Key = "click_url";
            own.Value = link;
        }
        const auto info = std::make_shared<GameInfo>();
        info->BundleIdentifier = "karrow." + name;
        game.Info = info;
        return game;
    }
    void BeginAndWait() {
        Begin();
        StepUntil(world, [&] { return services.CrossPromoCore->GetConfiguration() != nullptr; });
        WaitForLog("Null track entry");
    }
    /// An app with files to share.
    std::string Install(const std::string& app) {
        const std::string shared = folder / app;
        Files::CreateFolder(shared);
        device.installedPackages.insert(app);
        device.fileServices.Start(app, shared);
        return shared;
    }
    const GroupPointer group = std::make_shared<GamesGroup>();
    const Customizer place{"cornerbanner"};
    using Lines = std::vector<std::string>;
};

TEST_F(CrossPromoEventsTest, WhatWasSeenIsReportedInBundles) {
    BundledImpressionData few{"x", {"a1"}, {0}};
    EXPECT_TRUE(few.TryAdd("b2", -1));
    EXPECT_EQ(few.GetTargetString(), "a1:0;b2:-1");
    BeginAndWait();
    for (int i = 0; i < 20; ++i) events->ListenImpression(*MakeGame("farm").Info, place);
    events->ListenImpression(*MakeGame("beach").Info, {"carousel"});
    events->ListenImpression(*MakeGame("mars").Info, place);
    EXPECT_TRUE(world.TakeLog("Could not get short id for: karrow.mars !"));
    world.Run(5.5f);
    EXPECT_TRUE(events->reports.empty());
    world.Run(1);
    ASSERT_EQ(events->reports.size(), 3u);
    EXPECT_LE(events->reports[0].size(), std::string("cornerbanner ").size() + 99);
    EXPECT_TRUE(events->reports[1].starts_with("cornerbanner fa:-1;"));
    EXPECT_EQ(events->reports[2], "carousel be:-1");

    events->reports.clear();
    events->ListenImpression(*MakeGame("farm").Info, place);
    device.SendPause(true);
    EXPECT_EQ(events->reports, Lines{"cornerbanner fa:-1"}) << "the app may end at any moment";
    events->ListenImpression(*MakeGame("farm").Info, place);
    events->isReady = false;
    world.Run(7);
    EXPECT_EQ(events->reports.size(), 1u);
}

TEST_F(CrossPromoEventsTest, ATapLeadsToTheAppOrItsPage) {
    const std::string own = Install("karrow.playroom");
    BeginAndWait();
    events->ListenImpression(*MakeGame("beach").Info, place);
    events->ListenGameClick(group, MakeGame("farm"), place);
    StepUntil(world, [&] { return !device.openedLinks.empty(); });
    EXPECT_EQ(device.openedLinks, Lines{"https://towns.example/karrow.farm?from=cornerbanner"});
    EXPECT_EQ(events->reports, (Lines{"cornerbanner be:-1", "click karrow.farm cornerbanner"}));
    const auto entry =
        Json::Read<InstallTrackEntry>(Files::ReadText(own + "/CrossPromoInstallTracker/karrow.farm.json"));
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->SenderApplication + " " + entry->TargetApplication, "karrow.playroom karrow.farm");

    events->ListenGameClick(group, MakeGame("farm", "https://own.example/{TARGET_IDENTIFIER_URL_SAFE}"), place);
    StepUntil(world, [&] { return device.openedLinks.size() == 2; });
    EXPECT_EQ(device.openedLinks[1], "https://own.example/karrowfarm");
    events->ListenGameClick(group, MakeGame("farm", "file:///etc/passwd"), place);
    WaitForLog("no address that the app may open");

    device.platform = Platform::Android;
    device.installedPackages.insert("karrow.beach");
    events->ListenGameClick(group, MakeGame("beach"), place);
    EXPECT_EQ(device.launches, Lines{"karrow.beach"});
    world.StepFrames(5);
    EXPECT_EQ(device.openedLinks.size(), 2u);
}

TEST_F(CrossPromoEventsTest, NoNameLeadsToOtherFiles) {
    const std::string own = Install("karrow.playroom");
    BeginAndWait();
    for (const char* name : {"/../x", ".", "", "a..b", "a b", ".."}) {
        SCOPED_TRACE(name);
        device.openedLinks.clear();
        events->ListenGameClick(group, MakeGame(name), place);
        StepUntil(world, [&] { return !device.openedLinks.empty(); });
        EXPECT_TRUE(world.TakeLog("No app can be called karrow." + std::string(name)));
    }
    EXPECT_TRUE(Files::ListFiles(own, Files::Levels::All).empty());
}

TEST_F(CrossPromoEventsTest, AServiceThatHangsHoldsNoGrownUpUp) {
    device.installedPackages.insert("karrow.playroom");
    Files::CreateFolder(folder / "device/services");
    std::optional<LocalSocket> mute = LocalSocket::Listen(folder / "device/services/karrow.playroom");
    BeginAndWait();
    events->ListenGameClick(group, MakeGame("farm"), place);
    world.Run(1.5f);
    EXPECT_TRUE(device.openedLinks.empty());
    world.Run(1);
    EXPECT_EQ(device.openedLinks.size(), 1u);
    mute.reset();
    WaitForLog("Failed to connect to file service!");
}

TEST_F(CrossPromoEventsTest, AnAppLearnsWhoLedToIt) {
    const DateTime now(2024, 1, 1);
    InstallTrackEntry entry;
    entry.SetTime(now);
    EXPECT_EQ(entry._generateTime, -8584975396854775807 - 1);
    EXPECT_EQ(entry.GetTime(), now);
    device.time = now;

    struct Case {
        std::string text;
        Lines reports;
    };
    const auto from = [&](int minutes) {
        InstallTrackEntry written{"karrow.liar", "karrow.other", "cornerbanner"};
        written.SetTime(now.AddSeconds(-60 * minutes));
        return Json::Write(written);
    };
    for (const Case& c : {Case{from(59), {"install karrow.farm karrow.playroom cornerbanner"}},
                          {from(61), {}},
                          {"{\"Sender", {}},
                          {std::string(100000, ' '), {}}}) {
        SCOPED_TRACE(c.text.substr(0, 200));
        const std::string farm = Install("karrow.farm");
        const std::string file = farm + "/CrossPromoInstallTracker/karrow.playroom.json";
        Files::CreateFolder(farm + "/CrossPromoInstallTracker");
        Files::ReplaceText(file, c.text);
        Begin();
        WaitForLog(c.reports.empty() ? "Null track entry" : "This app installed from karrow.farm");
        EXPECT_EQ(events->reports, c.reports);
        EXPECT_FALSE(Files::Exists(file));
        device.fileServices.End("karrow.farm");
        End();
    }
}

TEST(IOSAppGroupInstallTrackerTest, AppsOfAGroupWriteOneFile) {
    TestFolder folder;
    TestWorld world;
    const DateTime now(2024, 1, 1);
    const auto note = [&](const std::string& sender, const std::string& target, int minutesAgo) {
        DesktopDevice device(folder.path, sender);
        device.time = now.AddSeconds(-60 * minutesAgo);
        IOSAppGroupInstallTracker().AddInstallTrackEntry(CrossPromoUtils::CreateTrackEntry(target, {"carousel"}));
    };
    const auto find = [&](const std::string& app) {
        DesktopDevice device(folder.path, app);
        device.time = now;
        const auto entry = IOSAppGroupInstallTracker().TryGetInstallTrackEntry().GetResult();
        return entry ? entry->SenderApplication : "nobody";
    };
    note("karrow.castle", "karrow.farm", 61);
    note("karrow.playroom", "karrow.farm", 59);
    note("karrow.playroom", "karrow.beach", 0);
    EXPECT_EQ(find("karrow.farm"), "karrow.playroom");
    EXPECT_EQ(find("karrow.farm"), "nobody") << "it is taken away";
    EXPECT_EQ(find("karrow.beach"), "karrow.playroom");

    const std::string file = folder / "groups/group.CrossPromotion/CrossPromotion.json";
    EXPECT_EQ(Files::ReadText(file), R"({"Entries":[]})");
    for (const std::string& damaged : {std::string("{\"Entries"), std::string(2000000, '[')}) {
        Files::ReplaceText(file, damaged);
        EXPECT_EQ(find("karrow.farm"), "nobody");
        EXPECT_TRUE(world.TakeLog("can't be read"));
    }
    Files::Delete(file);

    // Another app is just writing.
    note("karrow.castle", "karrow.farm", 0);
    const std::string castle = Files::ReadText(file);
    Files::Delete(file);
    FileStream lock(file + ".lock", FileStream::Mode::Create);
    ASSERT_TRUE(lock.TryLock());
    std::thread other([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        Files::ReplaceText(file, castle);
        lock.Unlock();
    });
    note("karrow.farm", "karrow.castle", 0);
    other.join();
    EXPECT_EQ(find("karrow.farm"), "karrow.castle");
    EXPECT_EQ(find("karrow.castle"), "karrow.farm");

    DesktopDevice device(folder / "alone");
    EXPECT_FALSE(IOSAppGroupInstallTracker().TryGetInstallTrackEntry().GetResult());
    EXPECT_TRUE(world.TakeLog("shares no folder with the group group.CrossPromotion"));
}
