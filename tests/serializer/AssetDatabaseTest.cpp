#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <fstream>
#include <map>

#include "SaveFixture.h"
#include "engine/audio/AudioClip.h"
#include "engine/content/TestContent.h"
#include "engine/device/FileStream.h"
#include "engine/graphics/Texture2D.h"
#include "serializer/SaveParts.h"

using namespace FastSerializer;
using namespace Tests;

namespace {

/// Files that know how much of the last one would outlive a loss of power.
class SyncedFiles : public Framework::Core::SimpleFileInterface {
public:
    using SimpleFileInterface::SimpleFileInterface;
    std::unique_ptr<Engine::Stream> OpenFile(const std::string& path) override {
        class File : public Engine::FileStream {
        public:
            File(const std::string& path, SyncedFiles& files) : FileStream(path, Mode::OpenExisting), _files(files) {}
            void Sync() override {
                if (std::exchange(_files.failsNext, false)) throw std::ios_base::failure("The disk is worn out");
                FileStream::Sync();
                _files.synced = GetLength();
                ++_files.waits;
            }

        private:
            SyncedFiles& _files;
        };
        return std::make_unique<File>(path, *this);
    }
    int64_t synced = 0;
    bool failsNext = false;
    int waits = 0;
};

/// The disk takes no file that is longer than this.
class FullDisk {
public:
    explicit FullDisk(uintmax_t size) : _signal(signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &_before);
        const rlimit limit{size, _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_before);
        signal(SIGXFSZ, _signal);
    }

private:
    rlimit _before{};
    sighandler_t _signal;
};

}  // namespace

class AssetDatabaseTest : public SaveFixture {
protected:
    std::filesystem::path File() const { return folder / "DiskAssets.asset"; }
    /// Ends this run and begins the next one with the same files.
    void Restart() {
        database->UnlockDatabaseFile();
        database = OpenDatabase();
        ASSERT_TRUE(database->TryLockDatabaseFile());
        database->LoadChanges();
    }
    ResourcesContainer& MakeContainer(std::vector<ContainerEntry> entries) {
        auto& container = DataAsset::Make<ResourcesContainer>("KitchenContainer");
        container.Entries = std::move(entries);
        return container;
    }
};

TEST_F(AssetDatabaseTest, NumbersAreNeverHandedOutTwice) {
    EXPECT_EQ(std::filesystem::file_size(File()), 8u);
    GameObject& cup = world.Spawn("cup");
    const int32_t first = database->GetIdentifier(cup.GetInstanceId());
    EXPECT_EQ(database->GetIdentifier(cup.GetInstanceId()), first);
    Save({&cup});
    // The app is killed here: nothing was unlocked in order.
    auto& lost = *database.release();
    std::filesystem::copy(File(), folder / "copy");
    lost.UnlockDatabaseFile();
    std::filesystem::rename(folder / "copy", File());
    database = OpenDatabase();
    ASSERT_TRUE(database->TryLockDatabaseFile());
    database->LoadChanges();
    GameObject& next = world.Spawn("next");
    EXPECT_GT(database->GetIdentifier(next.GetInstanceId()), first + 1);
    delete &lost;
}

/// On a cheap tablet each wait is a frame: a room that is saved for the first time writes a dozen files.
TEST_F(AssetDatabaseTest, ManyNewThingsWaitForTheDiskOnce) {
    SyncedFiles synced(folder.string());
    Framework::Core::AppFileInterface::SetFileInterface(&synced);
    Restart();
    for (int i = 0; i < 12; ++i) Save({&world.Spawn("new")});
    EXPECT_EQ(synced.waits, 1);
    const int32_t last = database->GetIdentifier(world.Spawn("last").GetInstanceId());
    Restart();
    EXPECT_EQ(database->GetIdentifier(world.Spawn("next").GetInstanceId()), last + 1);
    Framework::Core::AppFileInterface::SetFileInterface(&files);
}

TEST_F(AssetDatabaseTest, OneAppAtATime) {
    auto other = OpenDatabase();
    EXPECT_FALSE(other->TryLockDatabaseFile());
    database->UnlockDatabaseFile();
    EXPECT_TRUE(other->TryLockDatabaseFile());
    other->LoadChanges();
    GameObject& theirs = world.Spawn("theirs");
    const int32_t last = other->GetIdentifier(theirs.GetInstanceId());
    other->UnlockDatabaseFile();
    ASSERT_TRUE(database->TryLockDatabaseFile());
    database->LoadChanges();
    GameObject& ours = world.Spawn("ours");
    EXPECT_EQ(database->GetIdentifier(ours.GetInstanceId()), last + 1);
}

TEST_F(AssetDatabaseTest, WhatAContainerOnlyNamesIsLoadedWhenASaveRefersToIt) {
    TestContent content;
    content.Write("assets/mint.json", R"({"class": "Flavour"})");
    content.Write("templates/jar.json", R"({"children": [{"name": "lid"}]})");
    std::vector<ContainerEntry> entries;
    for (const char* identity : {"Flavour:mint", "GameObject:jar/lid"})
        entries.push_back({nullptr, GetInt32Hash(identity), identity});
    database->LoadContainerDatas(MakeContainer(entries));
    Resources& resources = Resources::Get();
    EXPECT_TRUE(database->IsLocalAsset(-1));
    EXPECT_EQ(resources.FindLoaded(TypeOf<Flavour>(), "mint"), nullptr);
    EXPECT_NE(database->GetLocalAsset(-1), nullptr);
    EXPECT_EQ(database->GetLocalAsset(-1), resources.FindLoaded(TypeOf<Flavour>(), "mint"));

    // Something else may have loaded it before a room refers to it. A thing of that name is another one.
    GameObject& lid = resources.Load<GameObject>("jar")->GetTransform().GetChild(0)->GetGameObject();
    EXPECT_EQ(database->GetIdentifier(lid.GetInstanceId()), -2);
    GameObject& other = world.Spawn("lid");
    other.GetTransform().SetParent(&world.Spawn("jar").GetTransform());
    EXPECT_GT(database->GetIdentifier(other.GetInstanceId()), 0);
}

TEST_F(AssetDatabaseTest, PackagedAssetsKeepTheirNumbersAndACopyForOtherApps) {
    Texture2D& texture = *Texture2D::Create({2, 1});
    texture.SetName("flag");
    texture.SetPixels(std::vector<Color>{{1, 0, 0, 1}, {0, 0, 1, 0.5f}});
    AudioClip& clip = AudioClip::Create("ding", 2, 8000, std::vector<float>{1, -1, 0.5f, 1.1f});
    Flavour& flavour = DataAsset::Make<Flavour>("mint");
    ResourcesContainer& container = MakeContainer({{&texture, 11}, {nullptr, 12}, {&clip, 13}, {&flavour, 14}});
    database->LoadContainerDatas(container);
    EXPECT_EQ(database->GetIdentifier(texture.GetInstanceId()), -1);
    EXPECT_EQ(database->GetIdentifier(clip.GetInstanceId()), -2);
    EXPECT_EQ(database->GetIdentifier(flavour.GetInstanceId()), -3);
    const auto size = std::filesystem::file_size(File());

    // An app that ships none of them finds the copies; one that ships the last one gives it the same number.
    Restart();
    EXPECT_EQ(database->GetLocalAsset(-1), nullptr);
    auto* copy = Cast<Texture2D>(database->GetCachedDiskAsset(-1));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->GetName(), "flag");
    EXPECT_EQ(copy->GetSize(), (Vector2Int{2, 1}));
    EXPECT_EQ(database->GetCachedDiskAsset(-1), copy);
    auto* sound = Cast<AudioClip>(database->GetCachedDiskAsset(-2));
    ASSERT_TRUE(sound);
    EXPECT_EQ(sound->GetChannels(), 2);
    EXPECT_EQ(sound->GetSamples(), (AudioClip::Samples{32767, -32767, 16383, 32767}));
    EXPECT_EQ(database->GetCachedDiskAsset(-3), nullptr);
    database->LoadContainerDatas(MakeContainer({{&flavour, 14}}));
    EXPECT_EQ(database->GetLocalAsset(-3), &flavour);
    EXPECT_EQ(std::filesystem::file_size(File()), size);
}

TEST_F(AssetDatabaseTest, APictureThatNobodyNeedsGivesItsSpaceBack) {
    std::vector<ContainerEntry> entries;
    for (const char* name : {"photograph 1", "photograph 2", "flag"}) {
        Texture2D& texture = *Texture2D::Create({256, 256});
        texture.SetName(name);
        texture.SetPixels(std::vector<Color>(256 * 256, Color::white));
        entries.push_back({&texture, 20 + static_cast<int32_t>(entries.size())});
    }
    database->LoadContainerDatas(MakeContainer(entries));
    EXPECT_TRUE(database->FindTextures("photograph ").empty()) << "they are shown";
    Restart();
    EXPECT_EQ(database->FindTextures("photograph "), (std::vector<int32_t>{-1, -2}));
    const auto getSpace = [&] {
        struct stat status {};
        stat(File().c_str(), &status);
        return status.st_blocks * 512;
    };
    const auto before = getSpace();
    database->FreeTexture(-1);
    EXPECT_LT(getSpace(), before - 200000);
    Restart();
    EXPECT_EQ(database->FindTextures("photograph "), std::vector<int32_t>{-2});
    for (const int32_t identifier : {-1, -2, -3}) {
        const auto* copy = Cast<Texture2D>(database->GetCachedDiskAsset(identifier));
        EXPECT_TRUE(copy && copy->GetSize().x == 256) << "all can still be read";
    }
}

TEST_F(AssetDatabaseTest, ACutFileIsRepairedAndNumberingGoesOn) {
    AudioClip& clip = AudioClip::Create("ding", 1, 8000, std::vector<float>(100, 0.5f));
    Flavour& flavour = DataAsset::Make<Flavour>("mint");
    database->LoadContainerDatas(MakeContainer({{&flavour, 11}, {&clip, 12}}));
    database->UnlockDatabaseFile();
    const auto whole = std::filesystem::file_size(File());
    struct Case {
        const char* name;
        int64_t size;
        bool isFirstThere;
    };
    for (const Case& c : {Case{"in the data of the last", static_cast<int64_t>(whole) - 10, true},
                          Case{"before the last", 13, true}, Case{"in the first header", 10, false}}) {
        SCOPED_TRACE(c.name);
        std::filesystem::resize_file(File(), static_cast<uintmax_t>(c.size));
        database = OpenDatabase();
        ASSERT_TRUE(database->TryLockDatabaseFile());
        database->LoadChanges();
        EXPECT_TRUE(world.TakeLog("has been repaired"));
        EXPECT_EQ(database->GetCachedDiskAsset(-2), nullptr);
        database->LoadContainerDatas(MakeContainer({{&flavour, 11}}));
        EXPECT_EQ(database->GetIdentifier(flavour.GetInstanceId()), c.isFirstThere ? -1 : -3);
        Restart();
        EXPECT_TRUE(world.GetLog().empty() || !world.TakeLog("has been repaired"));
        database->UnlockDatabaseFile();
    }
}

TEST_F(AssetDatabaseTest, APieceOfAnAssetThatWasNeverFinishedCountsForNothing) {
    Flavour& mint = DataAsset::Make<Flavour>("mint");
    Flavour& lemon = DataAsset::Make<Flavour>("lemon");
    database->LoadContainerDatas(MakeContainer({{&mint, 11}}));
    database->UnlockDatabaseFile();
    // Another app begins to add a texture and is killed.
    std::ofstream(File(), std::ios::binary | std::ios::app).write("\1\2\3\4\5\0\0\0\0pixels", 15);
    ASSERT_TRUE(database->TryLockDatabaseFile());
    EXPECT_TRUE(world.TakeLog("has been repaired"));
    database->LoadContainerDatas(MakeContainer({{&lemon, 12}}));
    Restart();
    database->LoadContainerDatas(MakeContainer({{&lemon, 12}, {&mint, 11}}));
    EXPECT_EQ(database->GetIdentifier(mint.GetInstanceId()), -1);
    EXPECT_EQ(database->GetIdentifier(lemon.GetInstanceId()), -2);
}

TEST_F(AssetDatabaseTest, AppsThatEnterTheirAssetsInTurnAgreeOnNumbers) {
    std::vector<ContainerEntry> all;
    for (int i = 1; i <= 12; ++i) all.push_back({&DataAsset::Make<Flavour>("flavour " + std::to_string(i)), i});
    struct App {
        std::span<const ContainerEntry> own;
        std::unique_ptr<RuntimeAssetDatabase> database;
        size_t done = 0;
    };
    database->UnlockDatabaseFile();
    // The child looks from one into the other while their first rooms load. One is killed on its way.
    App apps[] = {{std::span(all).first(8), OpenDatabase()}, {std::span(all).last(8), OpenDatabase()}};
    for (int turn = 0; apps[0].done < 8 || apps[1].done < 8; ++turn) {
        App& app = apps[turn % 2];
        if (turn == 6) app = {app.own, OpenDatabase()};
        ASSERT_TRUE(app.database->TryLockDatabaseFile());
        int left = 2;
        app.done += app.database->EnterAhead(app.own.subspan(app.done), [&] { return left-- > 0; });
        app.database->UnlockDatabaseFile();
    }
    std::map<int32_t, std::string> names;
    for (App& app : apps) {
        ASSERT_TRUE(app.database->TryLockDatabaseFile());
        app.database->LoadContainerDatas(MakeContainer({app.own.begin(), app.own.end()}));
        for (const ContainerEntry& entry : app.own) {
            const int32_t number = app.database->GetIdentifier(entry.Asset->GetInstanceId());
            EXPECT_EQ(names.emplace(number, entry.Asset->GetName()).first->second, entry.Asset->GetName()) << number;
        }
        app.database->UnlockDatabaseFile();
    }
    EXPECT_EQ(names.size(), all.size());
}

TEST_F(AssetDatabaseTest, ARoomIsNeverSavedBeforeTheAssetsThatItRefersTo) {
    SyncedFiles synced(folder.string());
    Framework::Core::AppFileInterface::SetFileInterface(&synced);
    Restart();
    database->LoadContainerDatas(MakeContainer({{&DataAsset::Make<Flavour>("mint"), 11}}));
    // The child has looked into another app before the first save, or goes on there.
    for (const bool isOtherApp : {false, true}) {
        synced.synced = 0;
        database->UnlockDatabaseFile();
        if (isOtherApp) database = OpenDatabase();
        ASSERT_TRUE(database->TryLockDatabaseFile());
        if (isOtherApp) database->LoadChanges();
        Save({});
        EXPECT_EQ(synced.synced, static_cast<int64_t>(std::filesystem::file_size(File()))) << isOtherApp;
    }
    // One that failed has to be made up for.
    database->LoadContainerDatas(MakeContainer({{&DataAsset::Make<Flavour>("plum"), 12}}));
    synced.failsNext = true;
    EXPECT_THROW(Save({}), std::ios_base::failure);
    Save({});
    EXPECT_EQ(synced.synced, static_cast<int64_t>(std::filesystem::file_size(File())));
    Framework::Core::AppFileInterface::SetFileInterface(&files);
}

TEST_F(AssetDatabaseTest, WhereverTheDiskIsFullAssetsKeepTheirNumbersAfterwards) {
    std::vector<ContainerEntry> entries;
    for (const char* name : {"mint", "lemon", "plum"})
        entries.push_back({&DataAsset::Make<Flavour>(name), static_cast<int32_t>(entries.size()) + 11});
    entries.push_back({&AudioClip::Create("ding", 1, 8000, std::vector<float>(10, 0.5f)), 14});
    const auto getNumbers = [&] {
        database->LoadContainerDatas(MakeContainer(entries));
        std::vector<int32_t> numbers;
        for (const ContainerEntry& entry : entries)
            numbers.push_back(database->GetIdentifier(entry.Asset->GetInstanceId()));
        return numbers;
    };
    bool isFull = true;
    for (uintmax_t size = 8; isFull; ++size) {
        database->DeleteExistingDataAndReset();
        {
            const FullDisk disk(size);
            try {
                getNumbers();
                isFull = false;
            } catch (const std::ios_base::failure&) {
            }
        }
        const std::vector<int32_t> numbers = getNumbers();
        Restart();
        EXPECT_EQ(getNumbers(), numbers) << size;
    }
}

TEST_F(AssetDatabaseTest, LeavingBeforeAnythingWasReadChangesNothing) {
    Flavour& mint = DataAsset::Make<Flavour>("mint");
    database->LoadContainerDatas(MakeContainer({{&mint, 11}}));
    const int32_t last = database->GetIdentifier(world.Spawn("cup").GetInstanceId());
    database->UnlockDatabaseFile();
    database = OpenDatabase();
    ASSERT_TRUE(database->TryLockDatabaseFile());
    Restart();
    EXPECT_EQ(database->GetIdentifier(world.Spawn("pan").GetInstanceId()), last + 1);
    database->LoadContainerDatas(MakeContainer({{&mint, 11}}));
    EXPECT_EQ(database->GetIdentifier(mint.GetInstanceId()), -1);
}

TEST_F(AssetDatabaseTest, AnAssetThatIsLoadedAgainKeepsItsNumber) {
    auto& first = DataAsset::Make<Flavour>("mint");
    database->LoadContainerDatas(MakeContainer({{&first, 11}}));
    Object::DestroyNow(&first);
    EXPECT_EQ(database->GetLocalAsset(-1), nullptr);
    auto& second = DataAsset::Make<Flavour>("mint");
    database->LoadContainerDatas(MakeContainer({{&second, 11}}));
    EXPECT_EQ(database->GetLocalAsset(-1), &second);
}

TEST_F(AssetDatabaseTest, ANumberLeadsToWhateverStillLives) {
    GameObject* earlier = &world.Spawn("earlier");
    GameObject* later = &world.Spawn("later");
    const int32_t number = database->GetIdentifier(earlier->GetInstanceId());
    EXPECT_EQ(database->FindObjectFromRuntimeIdentifier(number), earlier);
    EXPECT_EQ(database->FindObjectFromRuntimeIdentifier(number + 1), nullptr);
    database->AddExistingIdentifier(later->GetInstanceId(), number);
    Object::DestroyNow(later);
    EXPECT_EQ(database->FindObjectFromRuntimeIdentifier(number), earlier);
    database->CleanInstancesCache();
    EXPECT_EQ(database->FindObjectFromRuntimeIdentifier(number), earlier);
    Object::DestroyNow(earlier);
    EXPECT_EQ(database->FindObjectFromRuntimeIdentifier(number), nullptr);
}

TEST_F(AssetDatabaseTest, CountersOlderThanTheRoomsAreMadeUpFor) {
    const auto next = [&] { return database->GetIdentifier(world.Spawn("new").GetInstanceId()); };
    const int32_t first = next();
    database->AddExistingIdentifier(world.Spawn("old").GetInstanceId(), first + 500);
    EXPECT_EQ(next(), first + 501);
    database->AddExistingIdentifier(world.Spawn("damaged").GetInstanceId(), INT32_MAX - 1);
    EXPECT_EQ(next(), first + 502);
}
