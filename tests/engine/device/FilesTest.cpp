#include "engine/device/Files.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>

#include "TestFolder.h"
#include "engine/device/FileStream.h"
#include "engine/device/SafeDirectory.h"

using namespace Engine;

using Mode = FileStream::Mode;
using Failure = std::ios_base::failure;

TEST(FileStream, ReadsAndWritesAnywhere) {
    const TestFolder folder;
    const std::string path = folder / "save.room";
    FileStream stream(path, Mode::Create);
    stream.Write("kitchen", 7);
    EXPECT_EQ(stream.GetLength(), 7);
    EXPECT_EQ(stream.GetPosition(), 7);
    stream.Seek(1);
    EXPECT_EQ(stream.ReadByte(), 'i');
    stream.Write("TT", 2);  // straight after reading
    char buffer[16] = "";
    EXPECT_EQ(stream.Read(buffer, sizeof buffer), 3u) << "Only what is there";
    EXPECT_STREQ(buffer, "hen");
    EXPECT_EQ(stream.ReadByte(), -1);

    stream.SetLength(4);
    EXPECT_EQ(stream.GetLength(), 4);
    stream.Seek(6);
    stream.Write("!", 1);
    stream.Close();
    EXPECT_THROW(stream.ReadByte(), Failure);
    EXPECT_EQ(Files::ReadText(path), std::string("kiTT\0\0!", 7));

    const int descriptor = open(path.c_str(), O_RDWR);
    FileStream handedOver(descriptor, "from the hub");
    close(descriptor);
    EXPECT_EQ(handedOver.ReadByte(), 'k');
    EXPECT_EQ(FileStream(path, Mode::OpenExisting).GetPosition(), 0);
    EXPECT_EQ(FileStream(path, Mode::Create).GetLength(), 0);
    EXPECT_THROW(FileStream(folder / "missing", Mode::OpenExisting), Failure);
    EXPECT_THROW(FileStream(folder.path, Mode::ReadOnly), Failure);
}

TEST(FileStream, ALockBelongsToOneProgramUntilItEnds) {
    const TestFolder folder;
    const std::string path = folder / "DiskAssets.lock";
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t other = fork();
    if (other == 0) {
        FileStream held(path, Mode::Create);
        const char answer = held.TryLock() ? 'y' : 'n';
        (void)!write(ready[1], &answer, 1);
        for (;;) pause();
    }
    char answer = 0;
    ASSERT_EQ(read(ready[0], &answer, 1), 1);
    EXPECT_EQ(answer, 'y');
    FileStream mine(path, Mode::Create);
    EXPECT_FALSE(mine.TryLock());
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    EXPECT_TRUE(mine.TryLock());

    FileStream next(path, Mode::OpenExisting);
    EXPECT_FALSE(next.TryLock());
    mine.Unlock();
    EXPECT_TRUE(next.TryLock());
    next.Close();
    EXPECT_TRUE(mine.TryLock());
    close(ready[0]);
    close(ready[1]);
}

TEST(Files, AFileIsReplacedWholeOrNotAtAll) {
    const TestFolder folder;
    const std::string path = folder / "UsedTails.json";
    Files::ReplaceText(path, "old and long");
    Files::ReplaceText(path, "new");
    EXPECT_EQ(Files::ReadText(path), "new");
    EXPECT_EQ(Files::GetLength(path), 3);
    // The new content finds no place: a folder stands where it would go.
    Files::CreateFolder(folder / "full/inside");
    EXPECT_THROW(Files::ReplaceText(folder / "full", "x"), Failure);
    EXPECT_THROW(Files::ReplaceText(folder / "nowhere/file", "x"), Failure);
    EXPECT_EQ(Files::ListFiles(folder.path, Files::Levels::All), std::vector{path}) << "Nothing is left beside it";
}

TEST(Files, TextsLoseTheirMark) {
    const TestFolder folder;
    const std::pair<std::string, std::string> cases[] = {
        {"plain é", "plain é"},
        {"\xEF\xBB\xBFmarked", "marked"},
        {std::string("\xFF\xFE"
                     "a\0\xE9\0\x3D\xD8\x00\xDE",
                     10),
         "aé😀"},
        {std::string("\xFE\xFF\0a\x20\xAC", 6), "a€"},
        {"", ""},
    };
    for (const auto& [content, text] : cases) {
        Files::ReplaceText(folder / "text", content);
        EXPECT_EQ(Files::ReadText(folder / "text"), text);
    }
}

TEST(Files, FoldersListTheirContentInStableOrder) {
    const TestFolder folder;
    Files::CreateFolder(folder / "rooms/b/deep");
    Files::CreateFolder(folder / "rooms/a");
    Files::CreateFolder(folder / "rooms/a");
    for (const char* name : {"rooms/z.room", "rooms/a/2", "rooms/10.room", "rooms/b/deep/1"})
        Files::ReplaceText(folder / name, name);
    using Paths = std::vector<std::string>;
    const std::string rooms = folder / "rooms";
    EXPECT_EQ(Files::ListFiles(rooms), (Paths{rooms + "/10.room", rooms + "/z.room"}));
    EXPECT_EQ(Files::ListFiles(rooms, Files::Levels::All),
              (Paths{rooms + "/10.room", rooms + "/a/2", rooms + "/b/deep/1", rooms + "/z.room"}));
    EXPECT_EQ(Files::ListFolders(rooms), (Paths{rooms + "/a", rooms + "/b"}));
    EXPECT_EQ(Files::ListFolders(rooms, Files::Levels::All), (Paths{rooms + "/a", rooms + "/b", rooms + "/b/deep"}));

    EXPECT_FALSE(Files::Exists(rooms));
    EXPECT_THROW(Files::Delete(rooms + "/b"), Failure);
    Files::Move(rooms + "/z.room", rooms + "/10.room");
    EXPECT_EQ(Files::ReadText(rooms + "/10.room"), "rooms/z.room");
    Files::Delete(rooms + "/10.room");
    Files::Delete(rooms + "/10.room");
    Files::DeleteFolder(rooms);
    EXPECT_FALSE(Files::FolderExists(rooms));
    EXPECT_THROW(Files::ListFiles(rooms), Failure);
}

TEST(Files, AnAbsolutePartStartsThePathAfresh) {
    EXPECT_EQ(Files::Join({"/data", "saves", "1.room"}), "/data/saves/1.room");
    EXPECT_EQ(Files::Join({"/data/", "", "saves"}), "/data/saves");
    EXPECT_EQ(Files::Join({"/data", "/cache", "x"}), "/cache/x");
}

TEST(SafeDirectory, IsThereWheneverItIsAskedFor) {
    const TestFolder folder;
    const SafeDirectory pictures{folder.path, "album", "pictures"};
    EXPECT_FALSE(Files::FolderExists(folder / "album"));
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(pictures.GetDirectory(), folder / "album/pictures");
        EXPECT_TRUE(Files::FolderExists(folder / "album/pictures"));
        Files::DeleteFolder(folder / "album");
    }
}
