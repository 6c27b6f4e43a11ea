#include "characters/PeopleFixture.h"
#include "framework/core/ComeToRest.h"
#include "minigames/ArcadeUFOGame.h"
#include "minigames/BallDetector.h"
#include "minigames/BasketBallArcadeGame.h"
#include "minigames/CarController.h"
#include "minigames/ClawMachine.h"
#include "minigames/WhackAMole.h"

namespace Framework::Custom {

/// The machines of the games hall, one at a time.
class ArcadeTest : public PeopleFixture {
protected:
    ArcadeTest() {
        AddManager(*Resources::Get().Load<SoundManager>("SoundManager"));
        runner.GetGameObject().SetActive(true);  // the machines sound from the start
    }

    template <class T>
    static T& Part(const Component& machine, const std::string& path) {
        Transform* part = machine.GetTransform().FindChild(path);
        return *part->GetComponent<T>();
    }
    static std::string GetText(const Component& machine, const std::string& path) {
        return Part<TextMesh>(machine, path).GetText();
    }
    void PutIn(const char* name, Socket& place) {
        auto& thing = Spawn<Draggable>(name, {5, 1});
        EXPECT_TRUE(Put(thing, place)) << name;
    }
    static void Tap(Clickable& clickable) { clickable.SimulateTap(); }
};

// Moles --------------------------------------------------------------------------------------------------------------

TEST_F(ArcadeTest, MolesAreCountedUntilTheTimeIsOver) {
    auto& meadow = Spawn<WhackAMole>("mole-meadow", {0, 1});
    meadow.playTime = 2;
    const auto isOn = [&] { return meadow.onOffScreen->IsOn(); };
    PutIn("coin", *meadow.coinSocket);
    EXPECT_TRUE(isOn());
    world.Run(1.5f);
    EXPECT_EQ(GetText(meadow, "time"), "002");
    Tap(Part<Clickable>(meadow, "mole 1"));
    Tap(Part<Clickable>(meadow, "mole 3"));
    EXPECT_EQ(GetText(meadow, "score"), "002");
    PutIn("coin", *meadow.coinSocket);  // begins anew, and runs no faster
    world.Run(3.5f);
    EXPECT_EQ(GetText(meadow, "time"), "000");
    EXPECT_TRUE(isOn());
    world.Run(1);
    EXPECT_FALSE(isOn());
}

TEST_F(ArcadeTest, AMoleComesUpAndDucksAtATap) {
    auto& meadow = Spawn<WhackAMole>("mole-meadow", {0, 1});
    auto& mole = *meadow.moleActionTransforms[0];
    const float down = mole.GetTransform().GetLocalPosition().y;
    const auto height = [&] { return mole.GetTransform().GetLocalPosition().y - down; };
    mole.Execute();
    world.Run(0.4f);
    EXPECT_NEAR(height(), 0.62f, 0.01f);
    Tap(*mole.GetComponent<Clickable>());
    world.Run(0.3f);
    EXPECT_NEAR(height(), 0, 0.01f);
    mole.Execute();
    world.Run(2);
    EXPECT_NEAR(height(), 0, 0.01f);
}

// Cars ---------------------------------------------------------------------------------------------------------------

class LittleCarsTest : public ArcadeTest {
protected:
    void Bump(CarBot& car) {
        car.GetTransform().SetPosition(player.GetTransform().GetPosition());
        world.StepFrames(2);
        car.GetTransform().SetPosition(player.GetTransform().GetPosition() + Vector3(0, 3));
        world.StepFrames(2);
    }

    ArcadeCarGame& game = Spawn<ArcadeCarGame>("little-cars", {0, 1});
    CarController& player = Part<CarController>(game, "road/player");
};

TEST_F(LittleCarsTest, WhoSitsThereDrivesUntilTheLastBump) {
    game.maxNumberOfCrashes = 3;
    EXPECT_FALSE(game.screen->IsActiveSelf());
    auto& again = Part<Clickable>(game, "driver/play again/screen");
    EXPECT_FALSE(again.IsActiveAndEnabled());
    auto& girl = Spawn("mia", {3, 1});
    ASSERT_TRUE(Put(girl, *game.characterSocket));
    world.StepFrames(2);
    EXPECT_TRUE(game.isOn && game.screen->IsActiveSelf());
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(game.GetCrashesNumber(), i);
        EXPECT_TRUE(game.isOn && !again.IsActiveAndEnabled());
        Bump(*game.automatedCarArray[i]);
    }
    EXPECT_FALSE(game.isOn || game.screen->IsActiveSelf());
    const Vector2 head = PlaceOf(girl) + Vector2(0, 1);
    EXPECT_EQ(input.GetObjectAtPosition(head), girl.GetComponent<Draggable>()) << "she can get up";
    Tap(again);
    EXPECT_TRUE(game.isOn && game.screen->IsActiveSelf() && !again.IsActiveAndEnabled());
    girl.GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(false);
    EXPECT_FALSE(game.isOn || again.IsActiveAndEnabled());
}

TEST_F(LittleCarsTest, OnlyCarsBump) {
    game.StartGame();
    auto& rabbit = Spawn<Draggable>("teddy", {3, 1});
    rabbit.GetTransform().SetPosition(player.GetTransform().GetPosition());
    world.StepFrames(3);
    EXPECT_EQ(game.GetCrashesNumber(), 0);
}

TEST_F(LittleCarsTest, SendsNoCarThatIsOnTheRoad) {
    for (auto& car : game.automatedCarArray) car->duration = 100;
    game.StartGame();
    world.Run(12);
    for (const auto& car : game.automatedCarArray) EXPECT_TRUE(car->IsUsed());
}

TEST_F(LittleCarsTest, AnotherStartSendsNoMoreCars) {
    for (auto& car : game.automatedCarArray) car->duration = 100;
    game.StartGame();
    game.StartGame();
    world.Run(1);
    EXPECT_EQ(std::ranges::count_if(game.automatedCarArray, [](const auto& car) { return car->IsUsed(); }), 1);
}

TEST_F(LittleCarsTest, TheWheelTurnsTheCarWithinTheRoad) {
    game.StartGame();
    world.StepFrames(2);
    for (int i = 0; i < 8; ++i) {
        player.TurnRight();
        world.Run(0.6f);
    }
    EXPECT_GT(player.GetTransform().GetLocalPosition().x, 0.1f);
    EXPECT_LT(player.GetTransform().GetLocalPosition().x, 0.41f);
    EXPECT_NEAR(player.GetTransform().GetUp().x, 0, 0.01f);
}

// Saucers ------------------------------------------------------------------------------------------------------------

class SaucersTest : public ArcadeTest {
protected:
    static int CountFlying(const ArcadeUFOGame& game) {
        return static_cast<int>(std::ranges::count_if(game.ufoArray, [](const auto& ufo) { return ufo->IsUsed(); }));
    }
    ArcadeUFOGame& game = Spawn<ArcadeUFOGame>("saucers", {0, 1});
};

TEST_F(SaucersTest, TheTenthThatGetsAwayEndsTheGame) {
    for (auto& saucer : game.ufoArray) saucer->flyingDuration = 0.5f;
    ASSERT_TRUE(Put(Spawn("mia", {3, 1}), *game.leftCharacterSocket));
    world.Run(18);
    EXPECT_TRUE(game.isOn);
    EXPECT_EQ(game.GetMissedPoints(), 9);
    world.Run(1.5f);
    EXPECT_FALSE(game.isOn);
    EXPECT_EQ(CountFlying(game), 0);
}

TEST_F(SaucersTest, ABubbleBlowerInTheOuterHandHitsItsHalfAndAgainAtATap) {
    auto& girl = Spawn("mia", {3, 1});
    ASSERT_TRUE(Put(girl, *game.leftCharacterSocket));
    for (auto& saucer : game.ufoArray) saucer->UfoStartMoving();
    const auto isLeft = [](const auto& saucer) { return saucer->IsInLeftPart(); };
    const auto onLeft = static_cast<int>(std::ranges::count_if(game.ufoArray, isLeft));
    auto& blower = Spawn<Draggable>("bubble-blower", {3, 1});
    ASSERT_TRUE(Put(blower, *girl.socketData.handLeft));
    EXPECT_EQ(game.GetShootedPoints(), 0);
    blower.GetComponent<SocketHandlerBase>()->DiscardFromCurrentSocket(false);
    ASSERT_TRUE(Put(blower, *girl.socketData.handRight));
    EXPECT_LT(girl.socketData.handRight->GetTransform().GetPosition().x, girl.GetTransform().GetPosition().x);
    EXPECT_EQ(game.GetShootedPoints(), onLeft);
    world.Run(1);
    EXPECT_EQ(CountFlying(game), 5 - onLeft);
    EXPECT_EQ(game.GetMissedPoints(), 0);
    game.StopGame();
    do game.ufoArray[0]->UfoStartMoving();
    while (!game.ufoArray[0]->IsInLeftPart());
    blower.onPointerTap({.target = &blower});
    EXPECT_EQ(game.GetShootedPoints(), 1);
    game.StopGame();
    for (const auto& saucer : game.ufoArray) EXPECT_EQ(saucer->GetTransform().GetLocalPosition().y, 3.28f);
}

TEST_F(SaucersTest, GoesOnAfterAVisitElsewhere) {
    for (const bool isSomebodyThere : {false, true}) {
        game.isOn = true;
        if (isSomebodyThere) Put(Spawn("mia", {3, 1}), *game.rightCharacterSocket);
        game.OnStart();
        world.StepFrames(2);
        EXPECT_EQ(game.isOn, isSomebodyThere);
        EXPECT_EQ(CountFlying(game) > 0, isSomebodyThere);
    }
}

// Basketball ---------------------------------------------------------------------------------------------------------

class HoopTest : public ArcadeTest {
protected:
    Draggable& LetGo(float x) {
        Draggable& ball = *game.GetGameObject().GetComponentsInChildren<Draggable>()[0];
        ball.GetTransform().SetParent(nullptr);
        ball.GetTransform().SetPosition({x, 4, 0});
        ball.BeginFall();
        return ball;
    }
    BasketBallArcadeGame& game = Spawn<BasketBallArcadeGame>("basketball-machine", {0, 1});
};

TEST_F(HoopTest, EachBasketCountsOnce) {
    PutIn("coin", *game.coinSocket);
    for (const float x : {0.f, 0.12f, -0.12f, 0.6f}) {
        const Draggable& ball = LetGo(x);
        world.Run(2.5f);
        EXPECT_TRUE(ball.IsEnabled());
        EXPECT_EQ(ball.GetGameObject().GetLayer(), Layers::ObjectInteractive);
        EXPECT_NEAR(PlaceOf(ball).y, 2.22f, 0.03f) << "in the tray";
    }
    EXPECT_EQ(GetText(game, "board/score"), "03");
    world.Run(22);
    EXPECT_FALSE(game.IsPlaying() || game.onOffScreen->IsOn());
}

TEST_F(HoopTest, NoBallIsSavedInTheNet) {
    const Draggable& ball = LetGo(0);
    for (int i = 0; i < 60 && ball.IsEnabled(); ++i) world.StepFrames();
    ASSERT_FALSE(ball.IsEnabled());
    Core::BringEverythingToRest();
    EXPECT_TRUE(ball.IsEnabled());
    EXPECT_LT(PlaceOf(ball).y, 2);
}

TEST_F(HoopTest, ABallThatIsStuckInTheNetCanBeTaken) {
    Draggable& ball = LetGo(0);
    for (int i = 0; i < 60 && ball.IsEnabled(); ++i) world.StepFrames();
    ASSERT_FALSE(ball.IsEnabled());
    ball.draggableRigidbody2D->SetGravityScale(0);
    ball.draggableRigidbody2D->SetVelocity({});
    ball.draggableRigidbody2D->SetMass(1000);  // the push that frees it does nothing
    world.Run(1.8f);
    EXPECT_FALSE(ball.IsEnabled());
    world.Run(0.3f);
    const Vector2 net = PlaceOf(ball);
    Down(net);
    for (int i = 1; i <= 10; ++i) Move(net + Vector2(0.2f, 0) * i);
    EXPECT_TRUE(ball.IsInHand());
    Lift(net + Vector2(2, 0));
    world.Run(2);
    EXPECT_EQ(ball.GetGameObject().GetLayer(), Layers::ObjectInteractive);
    EXPECT_EQ(Part<BallDetector>(game, "net").GetGameObject().GetLayer(), Layers::Floor);
}

TEST_F(HoopTest, TheNetTakesNoBallFromAStool) {
    auto& stool = Spawn<Draggable>("stool", {3, 1});
    Draggable& ball = *game.GetGameObject().GetComponentsInChildren<Draggable>()[0];
    ball.GetTransform().SetParent(&stool.GetTransform());
    ball.GetTransform().SetPosition(Part<BallDetector>(game, "net").GetTransform().GetPosition());
    world.StepFrames(5);
    EXPECT_TRUE(ball.IsEnabled());
    EXPECT_EQ(ball.GetTransform().GetParent(), &stool.GetTransform());
}

// The claw -----------------------------------------------------------------------------------------------------------

class ClawTest : public ArcadeTest {
protected:
    int CountPrizes() const { return Part<Socket>(machine, "prizes").GetCount(); }
    void Play() {
        PutIn("coin", *machine.coinSocket);
        EXPECT_TRUE(machine.hasCoin);
        Tap(*machine.goDownButton);
    }
    Draggable* FindWon() const {
        auto* thing = machine.edgeColliderSorting->GetComponentInChildren<Draggable>();
        return thing ? thing : machine.wonToySocket->GetComponentInChildren<Draggable>();
    }
    ClawMachine& machine = Spawn<ClawMachine>("claw-machine", {0, 1});
};

TEST_F(ClawTest, FetchesAToyForACoin) {
    EXPECT_EQ(CountPrizes(), 12);
    Tap(*machine.goDownButton);
    world.Run(2);
    EXPECT_EQ(CountPrizes(), 12);
    machine.ResetMachine();
    Play();
    world.Run(4.5f);
    EXPECT_EQ(CountPrizes(), 11);
    const Draggable* prize = FindWon();
    ASSERT_TRUE(prize);
    EXPECT_NEAR(PlaceOf(*prize).y, 1.28f, 0.05f);
    EXPECT_FALSE(machine.IsKeeping(*prize));
    EXPECT_FALSE(machine.hasCoin);
    EXPECT_TRUE(machine.clawMovingArm->GetComponent<Collider2D>()->IsEnabled());
}

TEST_F(ClawTest, WhoCatchesNothingMayTryAgainForAnotherCoin) {
    for (const Draggable* toy : Part<Socket>(machine, "prizes").GetGameObject().GetComponentsInChildren<Draggable>())
        Object::DestroyNow(&toy->GetGameObject());
    const ActionSpriteSwap& sadFace = *machine.smileyFaces[1];
    for (int i = 0; i < 2; ++i) {
        Play();
        world.Run(2);
        EXPECT_TRUE(sadFace.IsOn());
        world.Run(2);
        EXPECT_FALSE(sadFace.IsOn());
        EXPECT_EQ(machine.claw->GetLocalPosition().y, machine.dropPrizeClawPosition.y);
    }
}

TEST_F(ClawTest, CanBeSteeredAfterATryWithoutACoin) {
    Tap(*machine.goDownButton);
    PutIn("coin", *machine.coinSocket);
    EXPECT_TRUE(machine.clawMovingArm->GetComponent<Collider2D>()->IsEnabled());
}

TEST_F(ClawTest, TakesNoHatBeforeTheMachine) {
    auto& hat = Spawn<Draggable>("cap", {3, 1});
    hat.GetTransform().SetPosition(machine.raycastOrigin->GetPosition() - Vector3(0, 0.1f));
    world.StepFrames();
    Play();
    world.StepFrames(5);
    EXPECT_EQ(machine.clawSocket->GetCount(), 0);
}

TEST_F(ClawTest, IsSavedWithThePrizeInTheHatch) {
    Play();
    for (int i = 0; i < 90 && machine.clawSocket->GetCount() == 0; ++i) world.StepFrames();
    ASSERT_EQ(machine.clawSocket->GetCount(), 1);
    Core::BringEverythingToRest();
    EXPECT_EQ(machine.clawSocket->GetCount(), 0);
    EXPECT_EQ(machine.wonToySocket->GetCount(), 1);
    EXPECT_EQ(machine.edgeColliderSorting->GetSortingOrder(), 12);
}

TEST_F(ClawTest, TheLeverMovesItAsFarAsItGoes) {
    const Vector2 lever = PlaceOf(*machine.clawMovingArm);
    machine.clawMovingArm->PointerDown(lever, 1, 0);
    for (int i = 0; i < 90; ++i) {
        machine.clawMovingArm->PointerHold(lever + Vector2(0.3f, 0), 1, 0);
        world.StepFrames();
    }
    EXPECT_FLOAT_EQ(machine.claw->GetLocalPosition().x, 0.7f);
    EXPECT_FALSE(machine.canMoveRight);
    EXPECT_TRUE(machine.clawMovingLoopSound->IsOn());
    Core::BringEverythingToRest();
    EXPECT_FALSE(machine.clawMovingLoopSound->IsOn());
    EXPECT_FLOAT_EQ(machine.clawMovingArm->GetTransform().GetChild(0)->GetLocalEulerAngles().z, 0);
}

}  // namespace Framework::Custom
