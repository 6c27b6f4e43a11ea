#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/DesktopDevice.h"
#include "engine/device/Files.h"
#include "serializer/files/FileInterfaceExtensions.h"
#include "serializer/files/FileInterfaceSandbox.h"
#include "serializer/files/SimpleFileInterface.h"

using namespace Framework::Core;
using namespace FileInterfaceExtensions;

class FileLayerTest : public testing::Test {
protected:
    FileLayerTest() : store(folder / "store") {
        device.filesFolder = store.RootPath();
        Files::CreateFolder(folder / "store/Rooms");
        AppFileInterface::SetFileInterface(&store);
    }
    ~FileLayerTest() override { AppFileInterface::SetFileInterface(nullptr); }

    std::string Path(const std::string& name) const { return store.RootPath() + "/" + name; }
    std::vector<std::string> List() const {
        std::vector<std::string> names;
        for (const std::string& path : store.GetFiles(Path("Rooms"), "", SearchOption::AllDirectories))
            names.push_back(path.substr(store.RootPath().size() + 1));
        return names;
    }
    using Names = std::vector<std::string>;

    TestWorld world;
    TestFolder folder;
    DesktopDevice device{folder / "device"};
    SimpleFileInterface store;
};

TEST_F(FileLayerTest, ASaveCountsAsAWholeOrNotAtAll) {
    WriteAllText(store, Path("Rooms/1.room"), "old");
    WriteAllText(store, Path("Rooms/2.room"), "gone");
    auto save = [&](bool fails) {
        FileInterfaceSandbox::Run([&] {
            IFileInterface& files = *AppFileInterface::GetFileInterface();
            WriteAllText(files, Path("Rooms/1.room"), "new");
            WriteAllText(files, Path("Rooms/1.room"), "newer");
            files.DeleteFile(Path("Rooms/2.room"));
            WriteAllText(files, Path("Rooms/3.room"), "third");
            EXPECT_EQ(ReadAllText(files, Path("Rooms/1.room")), "newer");
            EXPECT_FALSE(files.FileExists(Path("Rooms/2.room")));
            EXPECT_EQ(files.GetFiles(Path("Rooms"), ".room", SearchOption::TopDirectoryOnly),
                      (Names{Path("Rooms/1.room"), Path("Rooms/3.room")}));
            EXPECT_THROW(files.OpenFile(Path("Rooms/2.room")), std::ios_base::failure);
            EXPECT_EQ(List(), (Names{"Rooms/1.room", "Rooms/2.room"})) << "nothing reaches the store yet";
            if (fails) throw std::runtime_error("the battery");
        });
    };
    EXPECT_THROW(save(true), std::runtime_error);
    EXPECT_EQ(AppFileInterface::GetFileInterface(), &store);
    EXPECT_EQ(ReadAllText(store, Path("Rooms/1.room")), "old");
    EXPECT_EQ(List(), (Names{"Rooms/1.room", "Rooms/2.room"}));

    save(false);
    EXPECT_EQ(ReadAllText(store, Path("Rooms/1.room")), "newer");
    EXPECT_EQ(List(), (Names{"Rooms/1.room", "Rooms/3.room"}));
}

TEST_F(FileLayerTest, AFileIsCopiedOnlyWhenItChanges) {
    WriteAllText(store, Path("Rooms/1.room"), "abcdef");
    WriteAllText(store, Path("Rooms/2.room"), "abcdef");
    const auto before = std::filesystem::last_write_time(Path("Rooms/1.room"));
    FileInterfaceSandbox::Run([&] {
        IFileInterface& files = *AppFileInterface::GetFileInterface();
        EXPECT_EQ(files.OpenFile(Path("Rooms/1.room"))->ReadByte(), 'a');
        const auto stream = files.OpenFile(Path("Rooms/2.room"));
        stream->Seek(2);
        stream->Write("XY", 2);
        EXPECT_EQ(stream->ReadByte(), 'e');
    });
    EXPECT_EQ(ReadAllText(store, Path("Rooms/2.room")), "abXYef");
    EXPECT_EQ(std::filesystem::last_write_time(Path("Rooms/1.room")), before);
}

TEST_F(FileLayerTest, WhatAKilledSaveHadDecidedIsFinishedLater) {
    WriteAllText(store, Path("Rooms/1.room"), "old");
    WriteAllText(store, Path("Rooms/2.room"), "old");
    Files::CreateFolder(Path("SaveInProgress"));
    // The first file was in place already when the app was killed.
    Files::ReplaceText(Path("SaveInProgress/1"), "new");
    Files::ReplaceText(Path("SaveInProgress/changes.json"),
                       R"({"entries":[{"path":"Rooms/0.room","content":"0"},{"path":"Rooms/1.room","content":"1"},)"
                       R"({"path":"Rooms/2.room","content":""},{"path":"../../stolen","content":"1"}]})");
    store.FinishInterruptedChanges();
    EXPECT_TRUE(world.TakeLog("outside of its folder"));
    EXPECT_EQ(ReadAllText(store, Path("Rooms/1.room")), "new");
    EXPECT_EQ(List(), Names{"Rooms/1.room"});
    store.FinishInterruptedChanges();
    EXPECT_EQ(List(), Names{"Rooms/1.room"});
}

TEST_F(FileLayerTest, FoldersFollowTheSave) {
    FileInterfaceSandbox::Run([&] {
        IFileInterface& files = *AppFileInterface::GetFileInterface();
        files.CreateDirectory(Path("New/Deep"));
        WriteAllText(files, Path("New/Deep/file"), "x");
        files.DeleteDirectory(Path("Rooms"));
        EXPECT_TRUE(files.DirectoryExists(Path("New/Deep")));
        EXPECT_FALSE(store.DirectoryExists(Path("New")));
        EXPECT_EQ(files.GetDirectories(store.RootPath(), "", SearchOption::AllDirectories),
                  (Names{Path("New"), Path("New/Deep"), Path("Rooms")}));
    });
    EXPECT_EQ(ReadAllText(store, Path("New/Deep/file")), "x");
    EXPECT_TRUE(store.DirectoryExists(Path("Rooms"))) << "only folders of the same save can be taken back";
}

TEST_F(FileLayerTest, MistakesOfCallersAreErrors) {
    EXPECT_THROW(ReadAllText(store, "/etc/hostname"), std::ios_base::failure);
    FileInterfaceSandbox sandbox(store);
    EXPECT_THROW(sandbox.CreateLockFile(Path("x.lock")), std::ios_base::failure);
    EXPECT_THROW(sandbox.CreateFile(""), std::ios_base::failure);
    const auto lock = store.CreateLockFile(Path("x.lock"));
    lock->Lock();
    EXPECT_THROW(store.CreateLockFile(Path("x.lock"))->Lock(), std::ios_base::failure) << "it never waits";
    lock->Unlock();
    store.CreateLockFile(Path("x.lock"))->Lock();
}
