#include "engine/device/DesktopDevice.h"

#include <gtest/gtest.h>

#include <condition_variable>
#include <mutex>
#include <thread>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/Files.h"
#include "engine/device/TestGuest.h"

TEST(Preferences, AreOnDiskSoonAfterAChange) {
    const TestFolder folder;
    const std::string path = folder / "preferences.json";
    Preferences preferences(path);
    preferences.SetInt("toyspawnertimer", 19876);
    preferences.SetText("name", "Zoë \"Z\"");
    preferences.SetInt("gone", 1);
    preferences.Delete("gone");
    for (int i = 0; i < 30000 && !Files::Exists(path); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(Files::Exists(path));
    preferences.Flush();

    const Preferences next(path);
    EXPECT_EQ(next.GetInt("toyspawnertimer"), 19876);
    EXPECT_EQ(next.GetText("name"), "Zoë \"Z\"");
    EXPECT_FALSE(next.Has("gone"));
    EXPECT_EQ(next.GetInt("gone", 7), 7);
    EXPECT_EQ(next.GetInt("name", -1), -1);
}

TEST(Preferences, ADamagedFileCostsOnlyItsContent) {
    const TestFolder folder;
    TestWorld world;
    for (const char* content : {"{\"stars\": 12, \"na", "\x01\x02 garbage", "", "[1, 2]"}) {
        Files::ReplaceText(folder / "preferences.json", content);
        {
            Preferences preferences(folder / "preferences.json");
            EXPECT_EQ(preferences.GetInt("stars", 3), 3);
            preferences.SetInt("stars", 4);
        }
        EXPECT_EQ(Preferences(folder / "preferences.json").GetInt("stars"), 4);
        EXPECT_TRUE(world.TakeLog("damaged")) << content;
    }
}

TEST(DateTime, ShowsEachFormOfAMoment) {
    const DateTime moment(2024, 12, 31, 23, 30, 5, 3600);
    EXPECT_EQ(moment.ticks, 621355968000000000 + 1735684205 * DateTime::kTicksPerSecond);
    EXPECT_EQ(moment.ToUnixSeconds(), 1735684205);
    EXPECT_EQ(DateTime::FromUnixMilliseconds(1735684205123).ToUnixMilliseconds(), 1735684205123);
    EXPECT_EQ(moment.GetDayOfYear(), 366);
    EXPECT_EQ(moment.ToText(), "12/31/2024 23:30:05 +01:00");
    EXPECT_EQ(moment.ToUtc().ToText(), "12/31/2024 22:30:05 +00:00");
    EXPECT_EQ(moment.ToIsoText(), "2024-12-31T23:30:05.0000000+01:00");
    EXPECT_EQ(moment.ToUtc().AddSeconds(0.25).ToIsoText(), "2024-12-31T22:30:05.2500000Z");
    EXPECT_EQ(moment.GetNextMidnight().SecondsSince(moment), 1795);
    EXPECT_EQ(moment.GetNextMidnight().GetYear(), 2025);
    EXPECT_EQ(moment.GetDate().ToTimeText(), "00:00:00");
    EXPECT_EQ(DateTime(1969, 12, 31, 23, 59, 59).ToUnixMilliseconds(), -1000);
    EXPECT_EQ(DateTime().ToText(), "01/01/0001 00:00:00 +00:00");
}

TEST(Language, AnyLocaleFindsItsName) {
    const std::pair<const char*, const char*> cases[] = {
        {"de_DE.UTF-8", "German"},
        {"pt-BR", "Portuguese"},
        {"zh-Hant-HK", "ChineseTraditional"},
        {"zh_CN.UTF-8", "ChineseSimplified"},
        {"zh", "Chinese"},
        {"iw", "Hebrew"},
        {"hr-HR", "SerboCroatian"},
        {"C", "Unknown"},
        {"", "Unknown"},
    };
    for (const auto& [locale, name] : cases) EXPECT_EQ(ToText(LanguageOfLocale(locale)), name) << locale;
}

TEST(Device, TellsItsCallbacksFirstAndThenTheComponents) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    TestWorld world;
    std::vector<std::string> log;
    const Subscription subscription =
        device.OnPauseChanged.Add([&](bool isPaused) { log.push_back(isPaused ? "pause" : "resume"); });
    world.Spawn<Tests::Guest>("guest").log = &log;
    world.Spawn<Tests::Guest>("sleeper").GetGameObject().SetActive(false);
    device.installedPackages = {"town.street"};
    device.whenLaunched = [&](const std::string&) {
        device.SendFocus(false);
        device.SendPause(true);
    };
    EXPECT_FALSE(device.Launch("town.missing"));
    EXPECT_TRUE(device.Launch("town.street"));
    EXPECT_EQ(device.launches, std::vector<std::string>{"town.street"});
    EXPECT_EQ(log, (std::vector<std::string>{"guest unfocused", "pause", "guest paused"}));
    device.OpenStorePage("town.street");
    for (const char* address : {"http://farm.example", "file:///etc/hostname", "intent:#Intent;end", ""}) {
        device.OpenLink(address);
        EXPECT_TRUE(world.TakeLog("no address that the app may open"));
    }
    EXPECT_EQ(device.openedLinks, std::vector<std::string>{"market://details?id=town.street"});
}

TEST(Device, KeepsFoldersAndPreferencesFromRunToRun) {
    const TestFolder folder;
    {
        DesktopDevice device(folder.path);
        EXPECT_EQ(device.GetFilesFolder(), folder / "files");
        EXPECT_TRUE(Files::FolderExists(device.GetCacheFolder()));
        device.GetPreferences().SetInt("starts", 1);
        device.time = DateTime(2026, 5, 1, 9);
        EXPECT_EQ(Device::Get().GetTime().GetDayOfYear(), 121);
    }
    DesktopDevice device(folder.path);
    EXPECT_EQ(device.GetPreferences().GetInt("starts"), 1);
    const DateTime now = device.GetTime();
    EXPECT_NEAR(static_cast<double>(now.ToUnixSeconds()), static_cast<double>(std::time(nullptr)), 2);
}

namespace {

struct Bound : ServiceListener {
    void Connected(std::shared_ptr<FileService> answer) override {
        service = std::move(answer);
        Tell("connected");
    }
    void NullBinding() override { Tell("nothing"); }
    void Died() override { Tell("died"); }
    void Disconnected() override { Tell("disconnected"); }

    void Tell(const char* what) {
        const std::lock_guard guard(lock);
        heard = what;
        changed.notify_all();
    }
    std::string WaitFor(const char* what) {
        std::unique_lock guard(lock);
        changed.wait_for(guard, std::chrono::seconds(10), [&] { return heard == what; });
        return heard;
    }

    std::mutex lock;
    std::condition_variable changed;
    std::string heard;
    std::shared_ptr<FileService> service;
};

}  // namespace

TEST(Device, BindsToTheFilesOfAnotherApp) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    Files::CreateFolder(folder / "shared/rooms");
    Files::ReplaceText(folder / "shared/rooms/kitchen.dat", "cake");
    Files::ReplaceText(folder / "secret", "");
    device.fileServices.Start("town.hub", folder / "shared");
    device.fileServices.Start("town.shy", "");
    EXPECT_EQ(device.FindFileServices(), (std::vector<std::string>{"town.hub", "town.shy"}));

    Bound hub, shy;
    EXPECT_FALSE(device.BindFileService("town.missing", hub));
    const auto nothing = device.BindFileService("town.shy", shy);
    EXPECT_EQ(shy.WaitFor("nothing"), "nothing");
    auto binding = device.BindFileService("town.hub", hub);
    ASSERT_EQ(hub.WaitFor("connected"), "connected");
    EXPECT_EQ(hub.service->ListFiles("/", ".dat", Files::Levels::All), std::vector<std::string>{"/rooms/kitchen.dat"});
    const auto file = hub.service->OpenFile("/rooms/kitchen.dat");
    EXPECT_TRUE(file->TryLock());
    EXPECT_FALSE(hub.service->CreateFile("/rooms/kitchen.dat")->TryLock());
    EXPECT_EQ(file->ReadRest().size(), 4u);
    EXPECT_THROW(hub.service->OpenFile("/../secret"), std::ios_base::failure);
    EXPECT_THROW(hub.service->OpenFile("/missing"), std::ios_base::failure);

    device.fileServices.End("town.hub");
    EXPECT_EQ(hub.WaitFor("died"), "died");
}

TEST(Device, AnAppThatEndsLetsOthersFinishTheirSavesInItsFolder) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    Files::CreateFolder(folder / "shared");
    device.fileServices.Start("town.hub", folder / "shared");
    Bound hub;
    const auto binding = device.BindFileService("town.hub", hub);
    ASSERT_EQ(hub.WaitFor("connected"), "connected");
    hub.service->CreateFile("/rooms/kitchen.dat");
    const std::jthread end([&] { device.fileServices.End("town.hub"); });
    for (int i = 0; i < 1000; ++i) ASSERT_NO_THROW(hub.service->CreateFile("/rooms/kitchen.dat"));
}

TEST(Device, AnAppEndsAtOnceWhereNobodyUsesItsFolder) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    device.fileServices.Start("town.hub", folder.path);
    Bound idle;
    const auto binding = device.BindFileService("town.hub", idle);
    ASSERT_EQ(idle.WaitFor("connected"), "connected");
    const auto start = std::chrono::steady_clock::now();
    device.fileServices.End("town.hub");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::milliseconds(900));
}

TEST(Device, KnowsWhichAppsHaveTheSameMaker) {
    const TestFolder folder;
    DesktopDevice device(folder.path);
    device.installedPackages = {"town.street", "some.game"};
    device.foreignCertificates["some.game"] = "somebody";
    const std::string own = device.GetCertificate(device.GetPackage().identifier);
    EXPECT_EQ(device.GetCertificate("town.street"), own);
    EXPECT_NE(device.GetCertificate("some.game"), own);
    EXPECT_EQ(device.GetCertificate("town.missing"), "");
}
