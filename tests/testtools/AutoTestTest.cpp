#include <gtest/gtest.h>

#include <thread>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "testtools/AutoTestUI.h"

using namespace Framework::Core;
using AutoTest::AutoTestUI;

/// The town from its first start on, with the panel in it.
class AutoTestTest : public testing::Test {
protected:
    AutoTestTest() {
        OpenTown(world, "MainMenu");
        world.random = Random(7);
        panel = &world.Spawn<AutoTestUI>("panel");
        world.StepFrames();
    }

    /// The first line of the tests with this in it. Empty if none comes in that time.
    std::string WaitForLine(std::string_view text, int seconds) {
        for (int i = 0; i < seconds; ++i) {
            for (const LogEntry& entry : world.GetLog())
                if (entry.text.starts_with("[AutoTest]") && entry.text.find(text) != std::string::npos)
                    return entry.text;
            world.Run(1);
        }
        return "";
    }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    AutoTestUI* panel;
};

TEST_F(AutoTestTest, TheTownWalksThroughAllItsRoomsOpensTheDrawerAndMakesItselfAsNew) {
    panel->StartButton_OnClick();
    EXPECT_NE(WaitForLine("All tests completed!", 900), "") << "The last line was " << world.GetLog().back().text;
    for (const Ref<Room>& room : FindManager<RoomManager>()->Rooms)
        EXPECT_TRUE(world.TakeLog("[AutoTest]Room loaded: " + room->GetName())) << room->GetName() << " was not seen";
    EXPECT_FALSE(world.TakeLog(" Characters loaded:0 "));
}

TEST_F(AutoTestTest, AnErrorOnAnyThreadEndsTheWalkAndIsTold) {
    panel->StartButton_OnClick();
    world.Run(1);
    std::thread([] { Log::Error("A worker stumbled"); }).join();
    world.StepFrames(2);
    EXPECT_TRUE(world.TakeLog("A worker stumbled"));
    EXPECT_TRUE(world.TakeLog("Received console. Stopping all tests."));
    EXPECT_TRUE(world.TakeLog("[AutoTest]A worker stumbled"));
    world.Run(2);  // whoever is on the way arrives
    const Room* room = FindManager<RoomManager>()->GetCurrentRoom();
    world.Run(5);
    EXPECT_EQ(FindManager<RoomManager>()->GetCurrentRoom(), room);
}
