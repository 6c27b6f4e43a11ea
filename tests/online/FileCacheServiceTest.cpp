#include "online/files/FileCacheService.h"

#include "StepUntil.h"
#include "TestFolder.h"
#include "engine/device/Files.h"

using namespace Services;

class FileCacheServiceTest : public testing::Test {
protected:
    TestFolder folder;
    TestWorld world;
    const std::string cache = folder / "CacheFilesV2";
    const std::string index = folder / "CacheFilesV2/CacheFile.json";

    void Add(const std::shared_ptr<FileCacheService>& service, const std::string& key, std::string text) {
        const auto handle = ResultOf(world, service->GetHandleAsync(key));
        const FileCacheService::Writer write = [text](std::shared_ptr<Stream> stream) -> Task<> {
            stream->Write(text.data(), text.size());
            return CompletedTask();
        };
        const Task<> added = service->AddFileAsync(handle, write, "#" + text);
        StepUntil(world, [&] { return added.IsDone(); });
        added.GetResult();
    }
    /// Text and hash of the copy.
    std::string Read(const std::shared_ptr<FileCacheService>& service, const std::string& key) {
        const auto info = service->GetFileInfo(*ResultOf(world, service->GetHandleAsync(key)));
        return info.path.empty() ? "none" : Files::ReadText(info.path) + info.hash;
    }
    static Task<> CompletedTask() { co_return; }
};

TEST_F(FileCacheServiceTest, FilesAreNamedByTheirBytes) {
    CacheEntry entry{"key", "hash"};
    for (uint8_t i = 0; i < 16; ++i) entry.FileBytes.push_back(i);
    EXPECT_EQ(entry.FileName(), "03020100-0504-0706-0809-0a0b0c0d0e0f");
}

TEST_F(FileCacheServiceTest, OneAtATimeWorksOnAKey) {
    const auto service = FileCacheService::Open(folder / "");
    auto first = ResultOf(world, service->GetHandleAsync("soup"));
    const auto second = service->GetHandleAsync("soup");
    ResultOf(world, service->GetHandleAsync("bread"));
    world.StepFrames(3);
    EXPECT_FALSE(second.IsDone());
    first = nullptr;
    ResultOf(world, second);
}

TEST_F(FileCacheServiceTest, ACopyIsThereAtTheNextStart) {
    {
        const auto service = FileCacheService::Open(folder / "");
        Add(service, "soup", "tomato");
        EXPECT_EQ(Read(service, "soup"), "tomato#tomato");
        world.Run(1.1f);
        StepUntil(world, [&] { return Files::Exists(index); });
        // The app is killed before the index knows this one.
        Add(service, "soup", "leek");
        EXPECT_EQ(Read(service, "soup"), "leek#leek");
    }
    auto service = FileCacheService::Open(folder / "");
    EXPECT_EQ(Read(service, "soup"), "tomato#tomato") << "the old copy is better than none";
    EXPECT_EQ(Read(service, "bread"), "none");
    EXPECT_EQ(Files::ListFiles(cache).size(), 2u) << "the other one is of no use";
    ResultOf(world, service->GetLocalKeys([](const std::string&) { return true; }));

    StepUntil(world, [&, done = service->DeleteAllCachedFiles()] { return done.IsDone(); });
    EXPECT_EQ(Read(service, "soup"), "none");
    EXPECT_EQ(Files::ReadText(index), "{\"Entries\":[]}");
}

TEST_F(FileCacheServiceTest, WhatTheAppsEndHasCutOffGoesBeforeTheSpaceIsChecked) {
    const std::string whole = folder / "client/CacheFilesV2/whole", half = folder / "client/CacheFilesV2/half.part";
    Files::CreateFolder(folder / "client/CacheFilesV2");
    Files::CreateFolder(folder / "rooms");
    Files::ReplaceText(whole, "film");
    Files::ReplaceText(half, "fi");
    FileCacheService::DeleteHalfFiles(folder / "");
    EXPECT_TRUE(Files::Exists(whole) && !Files::Exists(half));
    FileCacheService::DeleteHalfFiles(folder / "nowhere");
}

TEST_F(FileCacheServiceTest, AnEmptyDownloadIsAFailureAndLeavesTheOldCopy) {
    const auto service = FileCacheService::Open(folder / "");
    EXPECT_THROW(Add(service, "bread", ""), std::runtime_error);
    EXPECT_TRUE(world.TakeLog("Downloaded bread but stream size is 0!"));
    EXPECT_EQ(Read(service, "bread"), "none");
    EXPECT_TRUE(Files::ListFiles(cache).empty());
    Add(service, "soup", "tomato");
    EXPECT_THROW(Add(service, "soup", ""), std::runtime_error);
    EXPECT_TRUE(world.TakeLog("Downloaded soup but stream size is 0!"));
    EXPECT_EQ(Read(service, "soup"), "tomato#tomato");
}

TEST_F(FileCacheServiceTest, ADamagedIndexCostsWhatItNamesWrongly) {
    Files::CreateFolder(cache);
    const auto entry = [](const std::string& key, int first) {
        return "{\"Key\":\"" + key + "\",\"Hash\":\"#\",\"FileBytes\":[" + std::to_string(first) +
               ",0,0,0,0,0,0,0,0,0,0,0,0,0,0,0]}";
    };
    Files::ReplaceText(cache + "/00000001-0000-0000-0000-000000000000", "first");
    Files::ReplaceText(cache + "/00000002-0000-0000-0000-000000000000", "second");
    Files::ReplaceText(cache + "/00000003-0000-0000-0000-000000000000", "");
    Files::ReplaceText(index, "{\"Entries\":[" + entry("soup", 1) + "," + entry("soup", 2) + "," + entry("empty", 3) +
                                  "," + entry("missing", 4) + ",{\"Key\":\"odd\",\"FileBytes\":[1,2]}," +
                                  entry("bread", 2) + "]}");
    const auto service = FileCacheService::Open(folder / "");
    EXPECT_EQ(Read(service, "soup"), "first#");
    EXPECT_EQ(Read(service, "bread"), "second#");
    EXPECT_EQ(Read(service, "empty"), "none");
    EXPECT_EQ(Read(service, "missing"), "none");
    EXPECT_FALSE(Files::Exists(cache + "/00000003-0000-0000-0000-000000000000"));
    EXPECT_TRUE(world.TakeLog("odd"));

    Files::ReplaceText(index, "<html>");
    EXPECT_EQ(Read(FileCacheService::Open(folder / ""), "soup"), "none");
    EXPECT_TRUE(world.TakeLog("Exception while reading cache file:"));
}
