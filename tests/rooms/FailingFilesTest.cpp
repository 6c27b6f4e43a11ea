#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <fstream>
#include <set>
#include <thread>

#include "StepUntil.h"
#include "app/LoadingScreenHandler.h"
#include "engine/core/SpareTime.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/TestTown.h"

using namespace Framework::Core;
using Names = std::vector<std::string>;

// What a disk does to a town in the course of a year: files that can't be opened for a moment, folders that are gone,
// folders that stand where a file should be. A child may have to wait, but nothing is lost and nothing comes twice.

namespace {

/// The town's files, of which one opening fails.
class FailingFiles : public SimpleFileInterface {
public:
    FailingFiles(const TestTown& town, int failing) : SimpleFileInterface(town.store.RootPath()), _left(failing) {
        AppFileInterface::SetFileInterface(this);
    }
    bool HasFailed() const { return _left <= 0; }

    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override {
        Count(path);
        return SimpleFileInterface::OpenFile(path);
    }
    std::unique_ptr<Engine::Stream> CreateFile(const std::string& path) override {
        Count(path);
        return SimpleFileInterface::CreateFile(path);
    }
    void ReplaceFile(const std::string& path, std::span<const uint8_t> content) override {
        Count(path);
        SimpleFileInterface::ReplaceFile(path, content);
    }

private:
    void Count(const std::string& path) {
        if (--_left == 0) throw std::ios_base::failure(path, std::make_error_code(std::errc::io_error));
    }
    int _left;
};

/// Some of its saves fail as a whole.
class FailingSaves : public SimpleFileInterface {
public:
    FailingSaves(const TestTown& town, std::set<int> failing)
        : SimpleFileInterface(town.store.RootPath()), _failing(std::move(failing)) {
        AppFileInterface::SetFileInterface(this);
    }
    void Apply(const std::vector<FileChange>& changes) override {
        if (_failing.contains(++_count)) throw std::ios_base::failure("The disk is full");
        SimpleFileInterface::Apply(changes);
    }

private:
    std::set<int> _failing;
    int _count = 0;
};

/// Notes who is the first to wait until the disk has many assets. It may take seconds for that.
class SlowFiles : public SimpleFileInterface {
public:
    explicit SlowFiles(const TestTown& town) : SimpleFileInterface(town.store.RootPath()) {
        AppFileInterface::SetFileInterface(this);
    }
    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override {
        class File : public Engine::FileStream {
        public:
            File(const std::string& path, SlowFiles& files) : FileStream(path, Mode::OpenExisting), _files(files) {}
            void Sync() override {
                std::thread::id nobody;
                if (GetLength() <= 1 << 20) return;
                _files.first.compare_exchange_strong(nobody, std::this_thread::get_id());
                for (int i = 0; i < 10000 && _files.isSlow; ++i)
                    std::this_thread::sleep_for(std::chrono::milliseconds(1));
                _files.isDone = true;
            }

        private:
            SlowFiles& _files;
        };
        return std::make_unique<File>(path, *this);
    }
    std::atomic<std::thread::id> first;
    std::atomic<bool> isSlow = false, isDone = false;
};

bool staysListOfChanges = false;

}  // namespace

/// Takes the place of the system's own for the whole test program.
extern "C" int remove(const char* path) noexcept {
    if (staysListOfChanges && std::string_view(path).ends_with("changes.json")) {
        errno = EIO;
        return -1;
    }
    return unlink(path) == 0 || (errno == EISDIR && rmdir(path) == 0) ? 0 : -1;
}

class FailingFilesTest : public testing::Test {
protected:
    /// All things of the town, with their rooms.
    static Names Inspect(TestTown& town) {
        Names places;
        for (TestTown::Room* room : {town.kitchen, town.pond, town.street}) {
            town.Enter(*room);
            EXPECT_EQ(town.rooms->GetCurrentRoom(), room);
            for (const std::string& thing : town.GetThings()) places.push_back(thing);
        }
        std::sort(places.begin(), places.end());
        return places;
    }
    static void ForgiveErrors(TestTown& town) {
        while (town.world.TakeLog("")) {
        }
    }
    std::string Shared(const std::string& name) const { return folder / ("files/Karrow-0.0.1/" + name); }

    const Names all{"Kitchen 1", "Kitchen 2", "Pond 1", "Pond 2", "Street 1", "Street 2"};
    TestFolder folder;
};

TEST_F(FailingFilesTest, WhicheverOpeningFailsEverythingIsThereOnce) {
    int failing = 1;
    for (bool hasFailed = true; hasFailed; failing += 3) {
        const TestFolder home;
        TestTown town(home.path, {.shares = true});
        town.Carry(*town.Find("Street 1"), *town.kitchen);
        FailingFiles files(town, failing);
        if (GameObject* thing = town.Find("Kitchen 2")) town.Carry(*thing, *town.street);
        town.PutAside();
        // Another app saves something meanwhile, so that this one reads everything anew.
        const std::string common = home / "files/Karrow-0.0.1/CommonSave.json";
        std::string text = Files::ReadText(common);
        const size_t index = text.find("\"SaveIndex\":");
        ASSERT_NE(index, std::string::npos);
        Files::ReplaceText(common, text.insert(index + 12, "9"));
        town.ComeBack();
        town.Wait();
        hasFailed = files.HasFailed();
        AppFileInterface::SetFileInterface(&town.store);
        ForgiveErrors(town);
        town.world.Run(1);
        EXPECT_EQ(Inspect(town), all) << "after opening " << failing << " failed";
    }
    EXPECT_GT(failing, 30);
}

TEST_F(FailingFilesTest, WhicheverSavesFailBeforeThePowerDoesEverythingIsThereOnce) {
    for (int first = 1; first <= 2; ++first)
        for (int second = first + 1; second <= 5; ++second) {
            const TestFolder home;
            {
                TestTown town(home.path, {.shares = true});
                const FailingSaves files(town, {first, second});
                town.Enter(*town.kitchen);
                if (GameObject* thing = town.Find("Kitchen 1")) town.Carry(*thing, *town.pond);
                ForgiveErrors(town);
            }
            TestTown town(home.path, {.shares = true});
            EXPECT_EQ(Inspect(town), all) << "after saves " << first << " and " << second << " failed";
        }
}

/// A cheap disk needs seconds for the sounds of a town.
TEST_F(FailingFilesTest, ThePictureDoesNotStandStillUntilTheDiskHasAllSounds) {
    TestTown town(folder.path, {.assets = {"rain:AudioClip"}});
    SlowFiles files(town);
    town.PutAside();
    town.ComeBack();
    town.rooms->ResetAllRooms();
    files.first = std::thread::id();
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, -1);
    StepUntil(town.world, [&] { return town.kitchen->IsLoaded() && !town.rooms->IsLoadingRoom(); });
    EXPECT_NE(files.first.load(), std::thread::id());
    EXPECT_NE(files.first.load(), std::this_thread::get_id());
    town.PutAside();
    AppFileInterface::SetFileInterface(&town.store);
}

TEST_F(FailingFilesTest, AnAppIsPutAsideAtOnceWhileTheDiskTakesItsSounds) {
    TestTown town(folder.path, {.assets = {"rain:AudioClip"}});
    SlowFiles files(town);
    town.PutAside();
    town.ComeBack();
    town.rooms->ResetAllRooms();
    SpareTime::longest = {};
    files.first = std::thread::id();
    files.isSlow = true;
    files.isDone = false;
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, -1);
    StepUntil(town.world, [&] { return files.first.load() != std::thread::id(); });
    town.PutAside();
    EXPECT_FALSE(files.isDone);
    files.isSlow = false;
    StepUntil(town.world, [&] { return files.isDone.load(); });
    AppFileInterface::SetFileInterface(&town.store);
}

TEST_F(FailingFilesTest, AResetThatCantBeginLeavesTheChildInTheRoom) {
    TestTown town(folder.path);
    town.Enter(*town.kitchen);
    for (int failing = 1; failing <= 3; ++failing) {
        FailingFiles files(town, failing);
        EXPECT_THROW(town.rooms->ResetAllRooms(), std::ios_base::failure) << failing;
        AppFileInterface::SetFileInterface(&town.store);
        EXPECT_TRUE(town.world.scenes.FindAll<App::LoadingScreenHandler>().empty()) << failing;
        EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"})) << failing;
    }
    EXPECT_EQ(Inspect(town), all);
}

TEST_F(FailingFilesTest, AResetThatHasBegunGoesOnWhateverFails) {
    // The first three tell all apps of it. From then on there is no way back.
    for (int failing = 4; failing <= 5; ++failing) {
        const TestFolder home;
        TestTown town(home.path, {.shares = true});
        town.Carry(*town.Find("Street 1"), *town.kitchen);
        const FailingFiles files(town, failing);
        town.rooms->ResetAllRooms();
        EXPECT_TRUE(files.HasFailed());
        AppFileInterface::SetFileInterface(&town.store);
        ForgiveErrors(town);
        town.Enter(*town.kitchen);
        EXPECT_EQ(town.GetThings(), (Names{"Kitchen 1", "Kitchen 2"})) << failing;
        EXPECT_EQ(Inspect(town), all) << failing;
    }
}

TEST_F(FailingFilesTest, ASaveThatCountsIsNoFailureWhateverComesAfterwards) {
    TestTown town(folder.path);
    staysListOfChanges = true;
    town.Carry(*town.Find("Street 1"), *town.kitchen);
    staysListOfChanges = false;
    ForgiveErrors(town);
    EXPECT_EQ(Inspect(town), all);
}

TEST_F(FailingFilesTest, TheTownOpensWhateverIsInTheWay) {
    {
        TestTown town(folder.path);
        town.Enter(*town.kitchen);
    }
    // A save that was cut short, and what it needs is gone or taken.
    const std::string rooms = Shared("Rooms"), journal = folder / "files/SaveInProgress";
    Files::ReplaceText(journal + "/0", "lost");
    Files::ReplaceText(journal + "/1", "kept");
    Files::ReplaceText(journal + "/changes.json",
                       R"({"entries": [{"path": "Karrow-0.0.1/Rooms/5.room", "content": "0"},
                           {"path": "Karrow-0.0.1/new folder/6.room", "content": "1"},
                           {"path": "Karrow-0.0.1/Rooms/7.room", "content": ""}]})");
    Files::CreateFolder(rooms + "/5.room/inside");
    Files::CreateFolder(rooms + "/7.room/inside");
    Files::DeleteFolder(Shared("SharableObjects"));
    Files::ReplaceText(Shared("SharableObjects"), "a file");
    for (const char* name : {"CommonSave.json", "DiskAssets.lock"}) {
        Files::Delete(Shared(name));
        Files::CreateFolder(Shared(name) + "/inside");
    }
    TestTown town(folder.path);
    ForgiveErrors(town);
    EXPECT_EQ(Files::ReadText(rooms + "/5.room"), "lost");
    EXPECT_EQ(Files::ReadText(Shared("new folder/6.room")), "kept");
    EXPECT_TRUE(Files::FolderExists(rooms + "/5.room.aside/inside"));
    EXPECT_EQ(Inspect(town), all);
    ForgiveErrors(town);
}

TEST_F(FailingFilesTest, AListOfChangesStaysInItsFolder) {
    TestTown town(folder.path);
    const std::string outside = folder / "outside", journal = folder / "files/SaveInProgress";
    Files::CreateFolder(outside);
    std::filesystem::create_directory_symlink(outside, folder / "files/way out");
    Files::ReplaceText(journal + "/0", "stolen");
    Files::ReplaceText(journal + "/changes.json", R"({"entries": [{"path": "way out/file", "content": "0"}]})");
    town.store.FinishInterruptedChanges();
    EXPECT_TRUE(town.world.TakeLog("outside of its folder"));
    EXPECT_FALSE(Files::Exists(outside + "/file"));
}

TEST_F(FailingFilesTest, SmallSavesThatCantBeReadAreNotWrittenOver) {
    TestTown town(folder.path);
    const std::string path = Shared("CommonSave.json");
    town.saves->SetMetroDestinationBundleId("town.far");
    const std::string before = Files::ReadText(path);
    {
        FailingFiles files(town, 1);
        town.saves->LoadCommon();
        EXPECT_TRUE(town.world.TakeLog("can't be read now"));
        town.saves->SetMetroDestinationBundleId("town.near");
        EXPECT_EQ(Files::ReadText(path), before);
        town.saves->LoadCommon();
        EXPECT_EQ(town.saves->commonJson.metroDestinationBundleId, "town.far");
        AppFileInterface::SetFileInterface(&town.store);
    }
    town.saves->SetMetroDestinationBundleId("town.near");
    EXPECT_NE(Files::ReadText(path), before);
}

TEST_F(FailingFilesTest, WhoIsPutAsideAtOnceLetsOthersPlay) {
    TestTown town(folder.path);
    town.rooms->SaveUnloadAndGoToRoom(town.kitchen, -1);
    town.PutAside();
    EXPECT_FALSE(town.rooms->GetAssetDatabase()->IsLocked());
    town.ComeBack();
    // The same while there is no room yet.
    town.rooms->ResetAllRooms();
    town.PutAside();
    EXPECT_FALSE(town.rooms->GetAssetDatabase()->IsLocked());
    town.ComeBack();
    EXPECT_EQ(town.rooms->GetCurrentRoom(), town.street);
    EXPECT_EQ(Inspect(town), all);
}

TEST_F(FailingFilesTest, ARoomThatWasOpenedHalfwayLeavesNothingBehind) {
    TestTown first(folder.path);
    // At each moment of the first visit to the pond.
    for (int frames = 1; frames < 14; ++frames) {
        first.rooms->ResetAllRooms();
        first.Enter(*first.street);
        first.rooms->SaveUnloadAndGoToRoom(first.pond, -1);
        first.world.StepFrames(frames);
        first.PutAside();
        // Another app saved meanwhile, and the child wants to see the kitchen.
        const std::string common = Shared("CommonSave.json");
        std::string text = Files::ReadText(common);
        Files::ReplaceText(common, text.insert(text.find("\"SaveIndex\":") + 12, "9"));
        first.ComeBack();
        first.Enter(*first.kitchen);
        EXPECT_EQ(first.world.scenes.FindObject("Pond 1"), nullptr) << frames;
        EXPECT_EQ(Inspect(first), all) << frames;
    }
}

TEST_F(FailingFilesTest, SavesBringNoClassThatRunsTheGame) {
    {
        TestTown town(folder.path);
        town.Find("shelf")->AddComponent<ManagerRunner>();
        town.PutAside();
    }
    TestTown town(folder.path);
    ASSERT_TRUE(town.Find("shelf"));
    EXPECT_EQ(town.Find("shelf")->GetComponent<ManagerRunner>(), nullptr);
}
