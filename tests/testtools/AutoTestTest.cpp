#include <gtest/gtest.h>

#include <thread>

#include "TestFolder.h"
#include "TestWorld.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "testtools/AutoTestUI.h"
#include "testtools/DailyGiftAutoTestModule.h"
#include "testtools/ResetAutoTestModule.h"

using namespace Framework::Core;
using AutoTest::AutoTestUI;

/// The town from its first start on, with the panel in it.
class AutoTestTest : public testing::Test {
protected:
    AutoTestTest() {
        OpenTown(world, "MainMenu");
        world.random = Random(7);
        world.scenes.LoadAdditive("test panel");
        world.StepFrames(2);
        panel = world.scenes.FindFirst<AutoTestUI>();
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

TEST_F(AutoTestTest, TheTownWalksThroughAllItsRoomsOpensTheDrawerMakesItselfAsNewAndGivesAGift) {
    panel->startButton->Click();
    const std::string end = WaitForLine("All tests completed!", 1200);
    EXPECT_TRUE(end.ends_with("Gift collected:True <<<<<")) << "The last line was " << world.GetLog().back().text;
    for (const Ref<Room>& room : FindManager<RoomManager>()->Rooms)
        EXPECT_TRUE(world.TakeLog("[AutoTest]Room loaded: " + room->GetName())) << room->GetName() << " was not seen";
    EXPECT_FALSE(world.TakeLog(" Characters loaded:0 "));
}

TEST_F(AutoTestTest, WhenTheGameStartsAnewSoDoTheTests) {
    panel->navigationType = AutoTestUI::NavigationType::RoomManager;
    panel->startButton->Click();
    for (const char* test : {"navigation", "characters", "reset", "daily"}) {
        ASSERT_NE(WaitForLine(std::string("Starting ") + test + " auto testing", 1200), "") << test;
        world.Run(1.5f);
        ManagerRunner::FindManagerRunner()->ReloadGame();
        world.StepFrames(3);
        while (world.TakeLog("[AutoTest]>>>>> Starting")) {
        }
    }
    EXPECT_TRUE(WaitForLine("All tests completed!", 1200).ends_with("Gift collected:True <<<<<"));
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

TEST_F(AutoTestTest, WhenTheAppIsPutAsideBeforeADoorOpensTheWalkGoesOn) {
    panel->startButton->Click();
    const std::string way = WaitForLine("Navigating to  ", 60);
    ASSERT_NE(way, "");
    while (!world.GetLog().back().text.starts_with("[AutoTest]Navigating to  ")) world.StepFrames();
    const std::string room = world.GetLog().back().text.substr(std::string("[AutoTest]Navigating to  ").size());
    device.SendPause(true);
    world.Run(1);
    device.SendPause(false);
    EXPECT_NE(WaitForLine("No room has opened", 60), "");
    EXPECT_NE(WaitForLine("Loaded " + room, 60), "") << "it counts only once it was seen";
}

TEST_F(AutoTestTest, WithoutAGiftTheWaitEndsAllTheSame) {
    device.package.identifier = "karrow.farm";  // which has none to give
    AutoTest::DailyGiftAutoTestModule test(*panel);
    int ends = 0;
    const Subscription end = test.OnEnded.Add([&] { ++ends; });
    test.Start();
    world.Run(100);
    EXPECT_EQ(ends, 0);
    world.Run(30);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(test.CollectedDailyGift);
    EXPECT_TRUE(world.TakeLog("No daily gift received!"));
}

TEST_F(AutoTestTest, WhoeverStopsTheTestOnItsWayToTheMainMenuKeepsTheTown) {
    auto* rooms = FindManager<RoomManager>();
    rooms->SaveUnloadAndGoToRoom("Kitchen", -1);
    world.Run(2);
    bool isWiped = false;
    const Subscription reset = rooms->OnBeforeReset.Add([&] { isWiped = true; });
    AutoTest::ResetAutoTestModule test(*panel);
    test.Start();
    test.Stop();
    world.Run(5);
    EXPECT_TRUE(rooms->IsInMainMenu());
    EXPECT_FALSE(isWiped);
}

TEST_F(AutoTestTest, AlongTheListItSeesAllRoomsTooAndBeginsAnew) {
    panel->navigationType = AutoTestUI::NavigationType::RoomManager;
    panel->infiniteLoop = true;
    panel->dailyGiftDelay = 3;
    panel->startButton->Click();
    for (int round = 1; round <= 2; ++round) {
        EXPECT_TRUE(WaitForLine("All tests completed!", 1200).ends_with("Gift collected:True <<<<<"))
            << "Round " << round;
        const std::string count = std::to_string(FindManager<RoomManager>()->Rooms.size());
        EXPECT_TRUE(world.TakeLog("All tests completed! Unique rooms loaded:" + count + " "));
    }
}
