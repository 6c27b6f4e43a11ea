#include "framework/managers/MiniGameBase.h"

#include <gtest/gtest.h>

#include "TestWorld.h"

using namespace Framework::Core;

TEST(MiniGameBaseTest, RunningGamesAreCounted) {
    TestWorld world;
    MiniGameBase &first = world.Spawn<MiniGameBase>(), &second = world.Spawn<MiniGameBase>();
    first.StartGame();  // without a runner there is nothing to count
    ManagerRunner& runner = world.Spawn<ManagerRunner>();
    std::string told;
    first.GameName = "hockey";
    first.OnGameStart.Add(&first, [&](std::string name) { told = name + std::to_string(runner.RunningMiniGames); });
    first.StartGame();
    second.StartGame();
    EXPECT_EQ(told, "hockey0");
    first.StopGame(1, 2);
    EXPECT_EQ(runner.RunningMiniGames, 1);
    EXPECT_TRUE(second.IsPlaying && !first.IsPlaying);
    second.StopGame(1, 2);
    second.StopGame(1, 2);
    EXPECT_TRUE(world.TakeLog("RunningMiniGames <= 0 already"));
    EXPECT_EQ(runner.RunningMiniGames, 0);
    first.StartGame();
    second.StartGame();
    Object::DestroyNow(&first.GetGameObject());
    EXPECT_EQ(runner.RunningMiniGames, 1) << "one ended with its room";
}
