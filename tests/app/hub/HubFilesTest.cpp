#include <fcntl.h>
#include <gtest/gtest.h>

#include <thread>

#include "TestFolder.h"
#include "TestWorld.h"
#include "app/hub/AndroidSaveDataHandler.h"
#include "app/hub/CoreAppConnectionHandler.h"
#include "app/ui/UIScreenManager.h"
#include "engine/content/Resources.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Files.h"
#include "framework/managers/CoreAppPopupLock.h"
#include "rooms/saving/SaveRecords.h"
#include "rooms/saving/SharedStore.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/files/FileInterfaceSandbox.h"
#include "serializer/files/SimpleFileInterface.h"

using namespace Framework::Core;
using namespace Framework;
using namespace Framework::Core::App;
using namespace FileInterfaceExtensions;

class HubFilesTest : public testing::Test {
protected:
    using Names = std::vector<std::string>;

    HubFilesTest() {
        device.platform = Platform::Android;
        Resources::Get().SetFolder(folder.path);
        auto& build = DataAsset::Make<GameInformations>("GameInformations");
        build.Data.CoreAppIdentifier = "town.hub";
        Resources::Get().Add(build);
    }
    ~HubFilesTest() override {
        CoreAppConnectionHandler::End();
        AppFileInterface::SetFileInterface(nullptr);
        FileInterfaceConnection::patience = std::chrono::seconds(20);
        CoreAppPopupLock::waitForCoreAppPopup = false;
    }

    /// An app with files to share.
    std::string Install(const std::string& app) {
        const std::string files = folder / app;
        Files::CreateFolder(files);
        device.installedPackages.insert(app);
        device.fileServices.Start(app, files);
        return files;
    }
    bool StepUntil(const std::function<bool()>& isDone) {
        for (int i = 0; i < 30000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            world.StepFrames();
        }
        return isDone();
    }

    TestWorld world;
    TestFolder folder;
    DesktopDevice device{folder / "device"};
};

TEST_F(HubFilesTest, FilesOfAnotherAppAreUsedLikeOnesOwn) {
    const std::string hub = Install("town.hub");
    const auto connection = FileInterfaceConnection::TryCreate("town.hub");
    ASSERT_TRUE(connection);
    AndroidCoreAppFileInterface& files = *connection->GetFileInterface();
    files.CreateDirectory("Root/Rooms/Deep");
    files.CreateFile("Root/Rooms/1.room")->Write("abc", 3);
    EXPECT_EQ(ReadAllText(files, "Root/Rooms/1.room"), "abc");
    EXPECT_EQ(files.CreateFile("Root/Rooms/1.room")->GetLength(), 0);
    files.CreateFile("Root/Rooms/Deep/2.room");
    EXPECT_EQ(files.GetFiles("Root/Rooms", ".room", SearchOption::TopDirectoryOnly), Names{"Root/Rooms/1.room"});
    EXPECT_EQ(files.GetDirectories("Root", "", SearchOption::AllDirectories), (Names{"Root/Rooms", "Root/Rooms/Deep"}));

    // The lock counts for the hub itself, too, and ends with its holder.
    SimpleFileInterface own(hub);
    auto lock = files.CreateLockFile("Root/x.lock");
    lock->Lock();
    EXPECT_THROW(own.CreateLockFile(hub + "/x.lock")->Lock(), std::ios_base::failure);
    lock = nullptr;
    own.CreateLockFile(hub + "/x.lock")->Lock();

    std::filesystem::create_directory_symlink(folder.path, hub + "/way out");
    for (const char* path : {"", "Rooms/1.room", "Root/../secret", "Root/way out", "Root/way out/secret"})
        EXPECT_THROW(files.CreateFile(path), std::ios_base::failure) << path;
    EXPECT_FALSE(Files::Exists(folder / "secret"));

    const auto open = files.OpenFile("Root/Rooms/1.room");
    connection->Dispose();
    EXPECT_THROW(files.FileExists("Root/Rooms/1.room"), std::ios_base::failure);
    open->Write("still", 5);
}

TEST_F(HubFilesTest, SavesInAnotherAppCountAsAWholeOrNotAtAll) {
    const std::string hub = Install("town.hub"), journal = hub + "/SaveInProgress";
    const auto connection = FileInterfaceConnection::TryCreate("town.hub");
    AndroidCoreAppFileInterface& files = *connection->GetFileInterface();
    AppFileInterface::SetFileInterface(&files);
    WriteAllText(files, "Root/Rooms/gone", "old");
    FileInterfaceSandbox::Run([&] {
        IFileInterface& staged = *AppFileInterface::GetFileInterface();
        WriteAllText(staged, "Root/Rooms/new", "new");
        staged.DeleteFile("Root/Rooms/gone");
    });
    EXPECT_EQ(Files::ReadText(hub + "/Rooms/new"), "new");
    EXPECT_FALSE(Files::Exists(hub + "/Rooms/gone"));
    EXPECT_EQ(Files::ListFiles(journal), Names{journal + "/lock"});

    // Whoever comes next ends what was decided, the hub as well as a guest. Half a list decides nothing.
    SimpleFileInterface own(hub);
    const std::string list = R"({"entries":[{"path":"Rooms/new","content":"0"},{"path":"../out","content":"0"}]})";
    for (IFileInterface* next : {static_cast<IFileInterface*>(&own), static_cast<IFileInterface*>(&files)}) {
        for (const bool isWhole : {false, true}) {
            Files::ReplaceText(hub + "/Rooms/new", "old");
            Files::ReplaceText(journal + "/0", "newer");
            Files::ReplaceText(journal + "/changes.json", isWhole ? list : list.substr(0, 45));
            next->FinishInterruptedChanges();
            EXPECT_EQ(Files::ReadText(hub + "/Rooms/new"), isWhole ? "newer" : "old");
            EXPECT_FALSE(Files::Exists(journal + "/changes.json"));
            EXPECT_EQ(world.TakeLog("outside of its folder"), isWhole);
        }
    }
    EXPECT_FALSE(Files::Exists(folder / "out"));
}

TEST_F(HubFilesTest, OnlyAppsOfTheSeriesAreConnected) {
    Install("town.hub");
    Install("some.game");
    device.foreignCertificates["some.game"] = "somebody";
    device.installedPackages.insert("town.shy");
    device.fileServices.Start("town.shy", "");
    EXPECT_FALSE(FileInterfaceConnection::TryCreate("town.missing"));
    EXPECT_FALSE(FileInterfaceConnection::TryCreate("town.shy"));
    EXPECT_EQ(FileInterfaceConnection::GetOthers().size(), 1u);
    EXPECT_TRUE(world.TakeLog("is no app of the series"));
    EXPECT_TRUE(world.TakeLog("Failed to connect to:some.game"));
    EXPECT_TRUE(world.TakeLog("Failed to connect to:town.shy"));
    GameInformations::GetInstance()->SeriesCertificates = {"somebody"};
    EXPECT_TRUE(FileInterfaceConnection::TryCreate("some.game"));
}

TEST_F(HubFilesTest, AnAppThatNeverAnswersIsLetGo) {
    Install("town.hub");
    device.installedPackages.insert("town.mute");
    LocalSocket mute = LocalSocket::Listen(folder / "device/services/town.mute");
    FileInterfaceConnection::patience = std::chrono::milliseconds(30);
    EXPECT_FALSE(FileInterfaceConnection::TryCreate("town.mute"));
    EXPECT_TRUE(world.TakeLog("Waited for connection for 30 ms"));
    std::optional<LocalSocket> guest = mute.Accept();
    guest->WaitForEnd();

    CancellationSource wish;
    const auto waiting = FileInterfaceConnection::TryCreateAsync("town.mute", wish.GetToken());
    world.StepFrames(3);
    EXPECT_FALSE(waiting.IsDone());
    wish.Cancel();
    EXPECT_TRUE(StepUntil([&] { return waiting.IsDone(); }));
    EXPECT_EQ(waiting.GetResult(), nullptr);
    mute.Accept()->WaitForEnd();

    const auto answered = FileInterfaceConnection::TryCreateAsync("town.hub", {});
    ASSERT_TRUE(StepUntil([&] { return answered.IsDone(); }));
    int deaths = 0;
    answered.GetResult()->OnDied.Add(nullptr, [&] { ++deaths; });
    device.fileServices.End("town.hub");
    EXPECT_TRUE(StepUntil([&] { return deaths > 0; }));
    world.StepFrames(3);
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(answered.GetResult()->GetFileInterface(), nullptr);
}

TEST_F(HubFilesTest, NonsenseEndsNoMoreThanTheConnection) {
    const std::string nested(1 << 20, '[');
    const std::string hub = Install("town.hub");
    for (const std::string& question : {std::string(), nested, std::string("{}"), std::string(R"({"call":"files"})")}) {
        std::optional<LocalSocket> guest = LocalSocket::Connect(folder / "device/services/town.hub");
        EXPECT_EQ(guest->Receive().text, "files");
        guest->Send(question);
        EXPECT_TRUE(guest->Receive().text.starts_with(R"({"error":)"));
    }

    const auto countOpenFiles = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/fd"),
                             std::filesystem::directory_iterator());
    };
    device.installedPackages.insert("town.liar");
    LocalSocket liar = LocalSocket::Listen(folder / "device/services/town.liar");
    for (const std::string& answer : {std::string(), nested, std::string("{}"), std::string(R"({"answer":"yes"})"),
                                      std::string(R"({"error":"no"})"), std::string(R"({"answer":true})")}) {
        const auto before = countOpenFiles();
        std::thread talk([&] {
            std::optional<LocalSocket> guest = liar.Accept();
            guest->Send("files");
            guest->Receive();
            guest->Send(answer, open(hub.c_str(), O_RDONLY));
            guest->WaitForEnd();
        });
        auto connection = FileInterfaceConnection::TryCreate("town.liar");
        // It hands over a folder, whatever it says.
        EXPECT_THROW(connection->GetFileInterface()->OpenFile("Root/a")->Write("a", 1), std::ios_base::failure)
            << answer;
        connection = nullptr;
        talk.join();
        // Other threads open and close some, too.
        EXPECT_TRUE(StepUntil([&] { return countOpenFiles() <= before; })) << answer;
    }
}

TEST_F(HubFilesTest, AnAppRunsOnceAndTakesThePlaceOfItsDeadSelf) {
    const std::string hub = Install("town.hub");
    DesktopFileServices second(folder / "device/services");
    EXPECT_THROW(second.Start("town.hub", hub), std::ios_base::failure);
    EXPECT_TRUE(FileInterfaceConnection::TryCreate("town.hub"));
    device.fileServices.End("town.hub");
    second.Start("town.hub", hub);
    EXPECT_TRUE(FileInterfaceConnection::TryCreate("town.hub"));
}

TEST_F(HubFilesTest, TheHubBeginsWithTheTownThatWasPlayedWithLast) {
    device.package.identifier = "town.hub";
    SimpleFileInterface own(device.filesFolder);
    AppFileInterface::SetFileInterface(&own);
    const auto time = std::filesystem::file_time_type::clock::now();
    for (const auto& [app, age] : std::map<std::string, int>{{"town.a", 9}, {"town.b", 1}, {"town.c", 1}}) {
        const std::string shared = Install(app) + "/Group";
        Files::CreateFolder(shared + "/Rooms/Empty");
        Files::ReplaceText(shared + "/Rooms/1.room", app);
        Files::ReplaceText(shared + "/Common.json", app);
        std::filesystem::last_write_time(shared + "/Common.json", time - std::chrono::hours(age));
    }
    // What a kill left of an earlier attempt goes.
    Files::CreateFolder(device.filesFolder + "/Group/Rooms");
    Files::ReplaceText(device.filesFolder + "/Group/Rooms/half.room", "");
    Files::ReplaceText(device.filesFolder + "/Group.copying", "");
    AndroidSaveDataHandler::CopySaveFiles("Group", "Common.json");
    EXPECT_EQ(Files::ReadText(device.filesFolder + "/Group/Common.json"), "town.b");
    EXPECT_EQ(Files::ListFiles(device.filesFolder + "/Group/Rooms"), Names{device.filesFolder + "/Group/Rooms/1.room"});
    EXPECT_TRUE(Files::FolderExists(device.filesFolder + "/Group/Rooms/Empty"));
    EXPECT_FALSE(Files::Exists(device.filesFolder + "/Group.copying"));

    // Nobody is asked once there is a town, also one that has lost its small save.
    EXPECT_TRUE(world.TakeLog("Found other service"));
    while (world.TakeLog("Found other service")) {
    }
    AndroidSaveDataHandler::CopySaveFiles("Group", "Common.json");
    Files::Delete(device.filesFolder + "/Group/Common.json");
    AndroidSaveDataHandler::CopySaveFiles("Group", "Common.json");
    EXPECT_FALSE(world.TakeLog("Found other service"));
}

TEST_F(HubFilesTest, ACopyStaysInItsFolderAndLeavesNoHalf) {
    struct Lying : SimpleFileInterface {
        using SimpleFileInterface::SimpleFileInterface;
        bool fails = false;
        Names GetFiles(const std::string& path, const std::string& filter, SearchOption option) const override {
            Names files = SimpleFileInterface::GetFiles(path, filter, option);
            files.push_back(RootPath() + "/Group/../../stolen");
            files.push_back(RootPath() + "/elsewhere");
            if (fails) files.push_back(RootPath() + "/Group/missing");
            return files;
        }
    } from(folder / "from");
    SimpleFileInterface to(folder / "to/files");
    Files::CreateFolder(folder / "from/Group");
    for (const char* name : {"Group/a.room", "Group/Common.json", "elsewhere"})
        Files::ReplaceText(folder / "from/" + name, "x");
    Files::ReplaceText(folder / "stolen", "x");
    from.fails = true;
    EXPECT_THROW(AndroidSaveDataHandler::CopyShareContents(from, to, "Group", "Common.json"), std::ios_base::failure);
    EXPECT_EQ(Files::ListFiles(folder / "to", Files::Levels::All).size(), 1u) << "only the lock";
    from.fails = false;
    AndroidSaveDataHandler::CopyShareContents(from, to, "Group", "Common.json");
    EXPECT_TRUE(Files::Exists(folder / "to/files/Group/a.room"));
    EXPECT_TRUE(Files::Exists(folder / "to/files/Group/Common.json"));
    EXPECT_FALSE(Files::Exists(folder / "to/stolen"));
    int refused = 0;
    while (world.TakeLog("outside of the shared folder is not copied")) ++refused;
    EXPECT_EQ(refused, 4);
}

TEST_F(HubFilesTest, TheLinkIsLookedAtWheneverTheChildComesBack) {
    using Status = CoreAppConnectionHandler::CurrentStatus;
    std::string told;
    const auto listening =
        CoreAppConnectionHandler::StateChanged.Add([&](bool linked) { told += linked ? "yes " : "no "; });
    const auto comeBack = [&] {
        device.SendPause(true);
        device.SendPause(false);
    };
    AppFileInterface::SetFileInterface(&CoreAppConnectionHandler::GetLocalFiles());
    CoreAppConnectionHandler::Initialize();
    comeBack();
    EXPECT_EQ(told, "no ");
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasNotConnectedAndWillNotBeNow);

    Install("town.hub");
    comeBack();
    EXPECT_EQ(told, "no yes ");
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasAndIsConnected);
    EXPECT_TRUE(CoreAppPopupLock::waitForCoreAppPopup) << "until the game has started anew";
    comeBack();
    EXPECT_FALSE(CoreAppPopupLock::waitForCoreAppPopup);
    EXPECT_EQ(Files::ReadText(device.GetPrivateFolder() + "/CoreAppInformation"),
              R"({"installCoreAppPopupShowed":false,"batteryPopupShowed":false})");

    device.fileServices.End("town.hub");
    EXPECT_TRUE(StepUntil([&] { return told == "no yes no "; }));
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasConnectedButNotAnymore);
    comeBack();
    EXPECT_EQ(AppFileInterface::GetFileInterface(), &CoreAppConnectionHandler::GetLocalFiles());

    // Rooms that can't be read for long count as a lost link, and are not asked for again before the next return.
    Install("town.hub");
    comeBack();
    SharedStore::OnRoomsWithheld(false);
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasAndIsConnected) << "somebody plays there";
    SharedStore::OnRoomsWithheld(true);
    CoreAppConnectionHandler::Initialize();
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasNotConnectedButMaybeWillBeNow);
    comeBack();
    EXPECT_EQ(CoreAppConnectionHandler::GetCurrentStatus(), Status::WasAndIsConnected);
}

TEST_F(HubFilesTest, PopupsAskForTheHubOnceOrWheneverItIsNeeded) {
    GameObject& screens = world.Spawn("screens");
    auto& big = world.Spawn<UI::UIBigPopupCoreApp>("big", {}, &screens.GetTransform());
    auto& small = world.Spawn<UI::UISmallPopupCoreApp>("small", {}, &screens.GetTransform());
    for (const char* name : {"exit", "store", "close"}) world.Spawn<Button>(name, {}, &screens.GetTransform());
    big.exitButton = screens.GetTransform().FindChild("exit")->GetComponent<Button>();
    big.goToStoreButton = screens.GetTransform().FindChild("store")->GetComponent<Button>();
    small.exitButton = screens.GetTransform().FindChild("close")->GetComponent<Button>();
    screens.AddComponent<UI::UIScreenManager>();
    int goneOn = 0, page = 0;
    const auto listening = CoreAppPopupLock::PopUpDisappeared.Add([&] { ++goneOn; });
    CoreAppConnectionHandler::sendToStore = [&](int32_t gameId) { page = gameId; };
    GameInformations::GetInstance()->Data.CoreAppGameId = 7;
    AppFileInterface::SetFileInterface(&CoreAppConnectionHandler::GetLocalFiles());
    CoreAppConnectionHandler::Initialize();

    EXPECT_TRUE(CoreAppConnectionHandler::TryToShowPopup(false));
    EXPECT_FALSE(CoreAppConnectionHandler::TryToShowPopup(false));
    EXPECT_TRUE(CoreAppConnectionHandler::TryToShowPopup(true));
    EXPECT_FALSE(big.IsHidden());
    big.goToStoreButton->Click();
    EXPECT_EQ(page, 7);
    big.exitButton->Click();
    EXPECT_EQ(goneOn, 1);
    device.SendPause(false);
    EXPECT_EQ(goneOn, 2) << "nobody waits for the hub any more";

    device.installedPackages.insert("town.hub");
    EXPECT_TRUE(CoreAppConnectionHandler::TryToShowPopup(false));
    EXPECT_FALSE(small.IsHidden());
    EXPECT_TRUE(big.IsHidden());
    EXPECT_FALSE(CoreAppConnectionHandler::TryToShowPopup(false));
    Install("town.hub");
    CoreAppConnectionHandler::Initialize();
    EXPECT_FALSE(CoreAppConnectionHandler::TryToShowPopup(true)) << "all is well";
    CoreAppConnectionHandler::sendToStore = nullptr;
}
