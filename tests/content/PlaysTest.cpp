#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/app/Play.h"
#include "engine/content/ContentFiles.h"
#include "engine/device/DesktopDevice.h"

using namespace Engine;
using namespace Framework::Core;

// Plays every text in tests/plays.

class PlaysTest : public testing::TestWithParam<std::string> {
public:
    static std::filesystem::path Folder() { return ContentFiles::DefaultFolder().parent_path() / "plays"; }
    static std::vector<std::string> FindPlays() {
        std::vector<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(Folder()))
            names.push_back(entry.path().stem().string());
        std::sort(names.begin(), names.end());
        return names;
    }
};

TEST_P(PlaysTest, GoesAsWritten) {
    TestDisplay();
    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    OpenTown(world, "Kitchen");
    // Other threads and the disk take more frames on a busy machine. What comes by chance shall not depend on that.
    auto* rooms = FindManager<RoomManager>();
    rooms->OnRoomLoaded.Add(rooms, [&](Room*) { world.random = Random(1); });
    Play play([&] { world.StepFrames(); });
    play.pictureFolder = folder.path;
    play.getTouch = &Start::GetTouch;
    for (const std::string& mistake : play.Run(Folder() / (GetParam() + ".txt"))) ADD_FAILURE() << mistake;
    // The play has judged the log.
    while (!world.GetLog().empty()) world.TakeLog(world.GetLog().front().text);
}

INSTANTIATE_TEST_SUITE_P(Town, PlaysTest, testing::ValuesIn(PlaysTest::FindPlays()),
                         [](const auto& play) { return play.param; });
