#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/physics/Rigidbody2D.h"
#include "phone/PhoneFixture.h"
#include "phone/games/PhoneFruitSlicing.h"
#include "phone/games/PhoneJukeObstacles.h"
#include "phone/games/PhoneJukeObstaclesObstacleBlock.h"
#include "phone/games/PhoneJumpingNinja.h"
#include "phone/games/PhoneJumpingNinjaWallPair.h"
#include "phone/games/PhoneMiniGameUI.h"

using namespace Framework::Core;
using namespace Framework::Custom;

class PhoneGamesTest : public PhoneFixture {
protected:
    static constexpr float kZoom = 2.2f;

    template <class Game>
    Game* Open(const std::string& task) {
        auto* game = dynamic_cast<Game*>(Phone().StartTask(task, ""));
        world->Run(kZoom);
        return game;
    }
    Vector2 ToScreen(const PhoneMiniGameBase& game, Vector2 place) {
        const Camera& camera = *Find("game camera")->GetComponent<Camera>();
        return camera.WorldToScreenPoint(game.GetTransform().GetPosition() + Vector3(place, 0));
    }
    void Press(const PhoneMiniGameBase& game, Vector2 place) { Input::Get().PutFingerDown(1, ToScreen(game, place)); }
    void Move(const PhoneMiniGameBase& game, Vector2 place) { Input::Get().MoveFinger(1, ToScreen(game, place)); }
    void Lift(const PhoneMiniGameBase& game, Vector2 place) { Input::Get().LiftFinger(1, ToScreen(game, place)); }
    void Tap(const PhoneMiniGameBase& game, Vector2 place) {
        Press(game, place);
        world->StepFrames();
        Lift(game, place);
        world->StepFrames();
    }
    PhoneMiniGameUI& Overlay() {
        return *Find("phone games")->GetComponentInChildren<PhoneMiniGameUI>(Include::Inactive);
    }
    static int32_t GetBest(const std::string& task) { return Records().GetMiniGameHighScore(task); }
    void ExpectRoomIsBack() {
        EXPECT_FALSE(Find<PhoneMiniGameBase>());
        EXPECT_EQ(Camera::GetMain()->cullingMask, -1);
        EXPECT_FALSE(Find("game camera")->GetComponent<Camera>()->IsEnabled());
        EXPECT_TRUE(Phone().GetPhoneUI()->GetGameObject().GetComponentInParent<Canvas>(Include::Inactive)->IsEnabled());
        EXPECT_FALSE(Phone().GetCurrentlyStartedTask());
    }
};

TEST_F(PhoneGamesTest, EachWayOutGivesBackTheRoomAndThePhone) {
    enum class Way { Exit, Pause, Door };
    struct Case {
        const char* name;
        float seconds;  // after the tap on its button
        bool isPlaying;
        Way way;
    };
    for (const Case& c :
         {Case{"left before a play", 3, false, Way::Exit}, Case{"left in a play", 3, true, Way::Exit},
          Case{"put aside on the way there", 1, false, Way::Pause}, Case{"put aside in a play", 3, true, Way::Pause},
          Case{"a room change on the way there", 1.5f, false, Way::Door}}) {
        SCOPED_TRACE(c.name);
        auto* game = dynamic_cast<PhoneMiniGameBase*>(Phone().StartTask("bee-game", ""));
        ASSERT_TRUE(game);
        world->Run(c.seconds);
        if (c.isPlaying) Overlay().playButton->Click();
        world->StepFrames(3);
        if (c.way == Way::Exit) {
            Overlay().exitButton->Click();
            Overlay().exitButton->Click();
            world->Run(kZoom);
            EXPECT_TRUE(Phone().IsPhoneVisible());
        } else if (c.way == Way::Pause) {
            LoseFocus();
        } else {
            GoTo("Kitchen");
            ExpectRoomIsBack();
            GoTo("Entrance");
        }
        ExpectRoomIsBack();
        EXPECT_TRUE(Overlay().startUI->IsActiveSelf());
        auto* taxi = Call("taxi");
        ASSERT_TRUE(taxi);
        world->Run(3);
        EXPECT_EQ(taxi->GetVehicleState(), State::Wait);
        taxi->StartLeaveTheSceneProcess();
        world->Run(4);
    }
}

TEST_F(PhoneGamesTest, TheBestScoreIsKeptOnceAPlayHasEnded) {
    auto* game = Open<PhoneMiniGameBase>("bee-game");
    ASSERT_TRUE(game);
    game->StartGame();
    for (const int score : {3, 8, 12}) game->SetScore(score);
    EXPECT_EQ(GetBest("bee-game"), 0);
    EXPECT_EQ(Overlay().highscoreText->text, "12");
    game->StopGame();
    EXPECT_EQ(GetBest("bee-game"), 12);
    EXPECT_TRUE(Overlay().retryUI->IsActiveSelf());
    game->StartGame();
    game->SetScore(5);
    game->StopGame();
    game->StartGame();
    game->SetScore(50);
    game->HideMiniGame();  // in the middle
    EXPECT_EQ(GetBest("bee-game"), 12);
}

TEST_F(PhoneGamesTest, APlayEndsWithItsTime) {
    auto* game = Open<PhoneMiniGameBase>("fruit-game");
    ASSERT_TRUE(game);
    game->gamePlayDuration = 3;
    game->StartGame();
    world->Run(2.5f);
    EXPECT_TRUE(game->IsGameRunning());
    EXPECT_NEAR(Overlay().progressBarFill->fillAmount, 0.17f, 0.03f);
    world->Run(0.6f);
    EXPECT_FALSE(game->IsGameRunning());
    game->gamePlayDuration = 0;
    game->StartGame();
    world->Run(4);
    EXPECT_TRUE(game->IsGameRunning());
}

// Fruit ---------------------------------------------------------------------------------------------------------------

class FruitGameTest : public PhoneGamesTest {
protected:
    FruitGameTest() : game(*Open<PhoneFruitSlicing>("fruit-game")) { game.StartGame(); }
    /// Hangs in the air.
    void Hang(const std::string& name, Vector2 place) {
        for (const auto& item : game.itemsToInstantiate) {
            if (item->GetName() != name) continue;
            GameObject& hanging = Copy(*item, *game.gameTransform);
            hanging.GetComponent<Rigidbody2D>()->SetGravityScale(0);
            hanging.GetTransform().SetLocalPosition(place);
            return;
        }
        FAIL() << name;
    }
    void Swipe(Vector2 from, Vector2 to, float seconds, int framesASecond = 30) {
        const float frame = 1.f / static_cast<float>(framesASecond);
        Press(game, from);
        world->Step(frame);
        for (float time = 0; time < seconds; time += frame) {
            Move(game, from + (to - from) * (time / seconds));
            world->Step(frame);
        }
        Lift(game, to);
        world->Step(frame);
    }

    PhoneFruitSlicing& game;
};

TEST_F(FruitGameTest, OneStrokeIsWorthMoreTheMoreItCuts) {
    for (const int framesASecond : {30, 120}) {
        SCOPED_TRACE(framesASecond);
        game.StartGame();
        for (const float x : {-2.f, 0.f}) Hang("slice-apple", {x, 5});
        Swipe({-4, 5}, {4, 5}, 0.4f, framesASecond);
        EXPECT_EQ(game.GetScore(), 4);
        for (const float x : {-2.f, 0.f, 2.f}) Hang("slice-melon", {x, 5});
        Swipe({-4, 5}, {4, 5}, 0.4f, framesASecond);
        EXPECT_EQ(game.GetScore(), 13);
    }
    Hang("slice-orange", {0, 5});
    Swipe({-4, 5}, {4, 5}, 4);  // too slow
    EXPECT_EQ(game.GetScore(), 13);
}

TEST_F(FruitGameTest, TheSockEndsOneGameAndNotTheNext) {
    Hang("slice-sock", {0, 5});
    Hang("slice-apple", {2, 5});
    Swipe({-4, 5}, {0.4f, 5}, 0.2f);
    EXPECT_TRUE(game.IsGameRunning());
    game.StopGame();  // its time ran out at this moment
    game.StartGame();
    world->Run(0.8f);
    EXPECT_TRUE(game.IsGameRunning());
    Hang("slice-sock", {0, 5});
    Swipe({-4, 5}, {4, 5}, 0.4f);
    world->Run(0.6f);
    EXPECT_FALSE(game.IsGameRunning());
}

// Bee -----------------------------------------------------------------------------------------------------------------

class BeeGameTest : public PhoneGamesTest {
protected:
    BeeGameTest() : game(*Open<PhoneJukeObstacles>("bee-game")) { game.StartGame(); }
    std::vector<PhoneJukeObstaclesObstacleBlock*> GetRow() {
        std::vector<PhoneJukeObstaclesObstacleBlock*> row;
        for (const auto& block : game.obstacleBlocks)
            if (block->isActive) row.push_back(block.Get());
        std::sort(row.begin(), row.end(), [](const auto* a, const auto* b) {
            return a->GetTransform().GetLocalPosition().x < b->GetTransform().GetLocalPosition().x;
        });
        return row;
    }

    PhoneJukeObstacles& game;
    const Vector2 start = game.character->GetLocalPosition();
};

TEST_F(BeeGameTest, TheWayMovesAndCountsWhileTheBeeIsHeld) {
    Press(game, start + Vector2(2, 0));
    world->Run(0.5f);
    Move(game, start);
    world->Run(0.5f);
    EXPECT_EQ(game.GetScore(), 0);
    Lift(game, start);
    world->StepFrames(2);
    Press(game, start);
    world->StepFrames();
    const float before = game.startingObstacleBlock->GetTransform().GetLocalPosition().x;
    world->StepFrames(71);  // 2.37 s
    EXPECT_EQ(game.GetScore(), 23);
    EXPECT_NEAR(game.startingObstacleBlock->GetTransform().GetLocalPosition().x, before - 2.37f, 0.02f);
    EXPECT_TRUE(game.holdingRing->IsActiveSelf());
    Lift(game, start);
    world->Run(1);
    EXPECT_EQ(game.GetScore(), 23);
    EXPECT_FALSE(game.holdingRing->IsActiveSelf());
}

TEST_F(BeeGameTest, ATouchOfACactusEndsIt) {
    int ends = 0;
    game.OnGameStopped.Add(&game, [&] { ++ends; });
    Press(game, start);
    world->StepFrames(3);
    Move(game, {2.4f, 1.2f});
    world->Run(0.3f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(game.IsGameRunning());
}

TEST_F(BeeGameTest, TheRowNeverBreaksHoweverLongItIs) {
    game.gamePlayDuration = 0;
    game.StartGame();
    for (int i = 0; i < 400; ++i) {
        for (int frame = 0; frame < 30; ++frame) game.OnCharacterMoving();
        const auto row = GetRow();
        ASSERT_EQ(row.size(), 5u);
        for (size_t k = 1; k < row.size(); ++k)
            ASSERT_NEAR(row[k]->GetTransform().GetLocalPosition().x - row[k - 1]->GetTransform().GetLocalPosition().x,
                        row[k]->GetHalfWidth() + row[k - 1]->GetHalfWidth() - 0.1f, 0.1f);
        // Nobody sees its ends, on the widest screen either.
        EXPECT_LT(row.front()->GetTransform().GetLocalPosition().x - row.front()->GetHalfWidth(), -8.6f);
        EXPECT_GT(row.back()->GetTransform().GetLocalPosition().x + row.back()->GetHalfWidth(), 8.6f);
    }
}

// Frog ----------------------------------------------------------------------------------------------------------------

class FrogGameTest : public PhoneGamesTest {
protected:
    using Type = PhoneJumpingNinjaPlatform::PlatformType;

    FrogGameTest() : game(*Open<PhoneJumpingNinja>("frog-game")) { game.StartGame(); }
    /// What the frog lands on with its next jump to the left.
    void PutNext(Type type) {
        for (const auto& wall : game.walls)
            if (wall->currentPositionIndex == 2)
                while (wall->platforms[0]->currentPlatformType != type) wall->platforms[0]->RandomizePlatform(false);
    }
    void Jump() {
        Tap(game, {-3, 4});
        world->Run(0.4f);
    }

    PhoneJumpingNinja& game;
};

TEST_F(FrogGameTest, EachSafeLandingCountsAndGivesTime) {
    EXPECT_EQ(game.GetTimeLeft(), 30);
    const double start = world->clock.now;
    for (int i = 0; i < 10; ++i) {
        PutNext(Type::Normal);
        Press(game, {-3, 4});
        world->StepFrames();
        Lift(game, {-3, 4});
        world->StepFrames();
        Tap(game, {3, 4});  // it is in the air
        world->Run(0.4f);
    }
    EXPECT_EQ(game.GetScore(), 10);
    EXPECT_NEAR(game.GetTimeLeft(), 33 - (world->clock.now - start), 0.1f);
}

TEST_F(FrogGameTest, AFloorWithoutAHeightComesBackAtTheTop) {
    PhoneJumpingNinjaWallPair& floor = *game.walls[0];
    floor.currentPositionIndex = -7;  // from a damaged save
    floor.MoveToNextPosition();
    EXPECT_EQ(floor.currentPositionIndex, 1);
}

TEST_F(FrogGameTest, BiscuitsBreakAndCactiThrowItOff) {
    PutNext(Type::Weak);
    Jump();
    EXPECT_EQ(game.GetScore(), 1);
    PutNext(Type::Normal);
    Jump();  // just in time
    world->Run(1.5f);
    EXPECT_TRUE(game.IsGameRunning());
    EXPECT_EQ(game.GetScore(), 2);
    PutNext(Type::Weak);
    Jump();
    world->Run(1.3f);
    EXPECT_FALSE(game.IsGameRunning());
    EXPECT_LT(game.ninjaCharacter->GetLocalPosition().y, 1);

    game.StartGame();
    const float height = game.ninjaCharacter->GetLocalPosition().y;
    world->Run(2);
    EXPECT_TRUE(game.IsGameRunning());
    EXPECT_EQ(game.ninjaCharacter->GetLocalPosition().y, height);
    PutNext(Type::Prohibited);
    Jump();
    EXPECT_FALSE(game.IsGameRunning());
    EXPECT_EQ(game.GetScore(), 0);
}

TEST_F(FrogGameTest, ALandingAfterTheEndCountsForNothing) {
    PutNext(Type::Prohibited);
    Tap(game, {-3, 4});
    int ends = 0;
    game.OnGameStopped.Add(&game, [&] { ++ends; });
    game.StopGame();
    world->Run(1);
    EXPECT_EQ(ends, 1);
    game.StartGame();
    world->Run(1);
    PutNext(Type::Normal);
    Jump();
    EXPECT_EQ(game.GetScore(), 1);
}
