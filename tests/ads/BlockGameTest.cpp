#include "ads/BlockGame.h"

#include <gtest/gtest.h>

#include "TestDisplay.h"
#include "TestFolder.h"
#include "content/OpenTown.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Input.h"
#include "framework/input/InputManager.h"

using namespace Framework::Core;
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
    BlockGame::Decide({false, R"({"userStatus":"SUPERVISED","installId":"mia)"});
    EXPECT_FALSE(world.TakeLog("mia"));
    EXPECT_TRUE(world.TakeLog("parse exception -> allow"));
}

TEST(ClosedTownTest, NoFingerReachesTheTownAlsoAfterTheGameHasStartedAnew) {
    TestDisplay();
    const TestFolder folder;
    DesktopDevice device{folder.path};
    device.ageAnswer.text = R"({"userStatus":"SUPERVISED_APPROVAL_PENDING"})";
    device.ageAnswerSeconds = 5;
    TestWorld world;
    OpenTown(world, "Kitchen");
    world.Run(1);
    const auto countHeld = [&] {
        const Vector2 cup = world.scenes.FindObject("cup-sun")->GetTransform().GetPosition();
        Input::Get().PutFingerDown(0, Camera::GetMain()->WorldToScreenPoint(cup + Vector2(0, 0.25f)));
        world.StepFrames();
        return FindManager<InputManager>()->GetInputs().size();
    };
    ASSERT_EQ(countHeld(), 1u);
    world.Run(6);
    EXPECT_TRUE(FindManager<InputManager>()->GetInputs().empty()) << "what it held is let go";

    device.ageAnswer.text = R"({"userStatus":"VERIFIED"})";
    ManagerRunner::FindManagerRunner()->ReloadGame();
    Input::Get().LiftFinger(0, {});
    world.Run(1);
    WaitForRoom(world);
    world.Run(7);
    EXPECT_EQ(countHeld(), 0u);
}
