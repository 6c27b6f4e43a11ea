#include "engine/app/Play.h"

#include <gtest/gtest.h>

#include <fstream>

#include "TestFolder.h"
#include "TestWorld.h"

using namespace Engine;

TEST(PlayTest, TellsInWhichLineTheTownDidSomethingElse) {
    TestFolder folder;
    std::ofstream(folder / "play.txt") << "# A cup without a table.\n"
                                          "wait 0.5\n"
                                          "expect cup at 1 2\n"
                                          "expect cup at cup 1 0  # it is not beside itself\n"
                                          "expect cup on table\n"
                                          "dance\n"
                                          "expect log broken\n"
                                          "lift cup\n";
    TestWorld world;
    world.Spawn("cup", {1, 2});
    Play play([&] {
        world.StepFrames();
        if (world.clock.frame == 3) Log::Error("The cup is broken"), Log::Error("So is the plate");
    });
    EXPECT_EQ(play.Run(folder / "play.txt"),
              (std::vector<std::string>{"play.txt:4: cup is at 1 2", "play.txt:5: There is no \"table\"",
                                        "play.txt:6: Nobody knows how to \"dance\"",
                                        "play.txt:8: No finger is on \"cup\"", "play.txt: So is the plate"}));
    EXPECT_NEAR(world.clock.now, 0.5, 0.02);
    EXPECT_TRUE(world.TakeLog("The cup") && world.TakeLog("So is"));
}

TEST(PlayTest, TellsWhenThereIsNothingToRead) {
    TestFolder folder;
    TestWorld world;
    Play play([&] { world.StepFrames(); });
    EXPECT_EQ(play.Run(folder / "none.txt").size(), 1);
    EXPECT_EQ(play.Run(folder / "").size(), 1);
}

TEST(PlayTest, WaitsUntilFingersAreFeltAndTellsWhichAreNot) {
    TestFolder folder;
    std::ofstream(folder / "play.txt") << "tap cup\n"
                                          "wait for cup\n"
                                          "tap cup\n";
    TestWorld world;
    world.Spawn("cup", {1, 2});
    Play play([&] { world.StepFrames(); });
    play.getTouch = [&] { return world.clock.now < 1 ? Play::Touch::NotYet : Play::Touch::Felt; };
    EXPECT_EQ(play.Run(folder / "play.txt"),
              (std::vector<std::string>{"play.txt:1: \"cup\" does not feel the finger yet: wait for it"}));
    EXPECT_GT(world.clock.now, 1);
    EXPECT_LT(world.clock.now, 1.2);
}
