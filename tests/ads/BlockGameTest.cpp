#include "ads/BlockGame.h"

#include <gtest/gtest.h>

#include "TestFolder.h"
#include "TestWorld.h"
#include "engine/device/DesktopDevice.h"

using namespace Framework::Custom;

class BlockGameTest : public testing::Test {
protected:
    BlockGame& Ask() {
        auto& game = world.Spawn<BlockGame>();
        game._blockGamePrefab = &screen;
        world.Run(1);
        return game;
    }
    /// How many lie over the game.
    size_t CountScreens() const { return world.scenes.GetPersistent().GetRoots().size(); }

    TestFolder folder;
    DesktopDevice device{folder.path};
    TestWorld world;
    GameObject& screen = world.Spawn("closed garden");
};

TEST_F(BlockGameTest, OnlyParentsWhoHaveNotSaidYesKeepTheTownShut) {
    struct Case {
        const char* answer;
        bool isError, mayPlay;
    };
    for (const Case& c :
         {Case{R"({"userStatus":"SUPERVISED_APPROVAL_PENDING"})", false, false},
          Case{R"({"userStatus":"SUPERVISED_APPROVAL_DENIED"})", false, false},
          Case{R"({"userStatus":"SUPERVISED","ageLower":0,"ageUpper":12})", false, true},
          Case{R"({"userStatus":"supervised_approval_denied"})", false, true},
          Case{R"({"userStatus":"UNKNOWN"})", false, true}, Case{"{}", false, true}, Case{"", false, true},
          Case{"no JSON", false, true}, Case{R"({"errorCode":-3,"message":"offline"})", true, true},
          Case{R"({"userStatus":"SUPERVISED_APPROVAL_DENIED"})", true, true}})
        EXPECT_EQ(BlockGame::Decide({c.isError, c.answer}), c.mayPlay) << c.answer;
    EXPECT_TRUE(world.TakeLog("NETWORK_ERROR"));
}

TEST_F(BlockGameTest, WhatIsShutStaysShutWhenTheGameStartsAnew) {
    Ask();
    EXPECT_EQ(CountScreens(), 0u);
    device.ageAnswer.text = R"({"userStatus":"SUPERVISED_APPROVAL_PENDING"})";
    BlockGame& game = Ask();
    EXPECT_EQ(CountScreens(), 1u);
    Engine::Object::DestroyNow(&game.GetGameObject());
    Ask();
    EXPECT_EQ(CountScreens(), 1u);
}

TEST_F(BlockGameTest, AnAnswerThatComesTooLateChangesNothing) {
    device.ageAnswer.text = R"({"userStatus":"SUPERVISED_APPROVAL_DENIED"})";
    device.ageAnswerSeconds = 12;
    Ask();
    world.Run(15);
    EXPECT_TRUE(world.TakeLog("timeout waiting for age signals after 10000ms -> allow"));
    EXPECT_EQ(CountScreens(), 0u);
}

TEST_F(BlockGameTest, NobodySeesTheAgeOfAChild) {
    const AgeAnswer answer{false, R"({"userStatus":"SUPERVISED","ageLower":3,"ageUpper":4,"installId":"mia"})"};
    BlockGame::Decide(answer);
    EXPECT_TRUE(world.TakeLog("installId=mia")) << "developers do";
    EXPECT_TRUE(world.TakeLog("raw json"));
    device.package.isDevelopmentBuild = false;
    BlockGame::Decide(answer);
    EXPECT_FALSE(world.TakeLog("mia"));
}
