#include "characters/PeopleFixture.h"
#include "framework/sound/SoundManager.h"
#include "minigames/AirHokey.h"
#include "minigames/AirHokeyPuck.h"
#include "minigames/PoolTable.h"

namespace Framework::Custom {

/// The tables of the games loft.
struct GameTablesTest : PeopleFixture {
    GameTablesTest() { AddManager(*Resources::Get().Load<SoundManager>("SoundManager")); }
};

TEST_F(GameTablesTest, ACarriedPusherHitsThePuck) {
    auto& table = Spawn<AirHokey>("air-hockey", {0, 1});
    auto& body = *table.puck->GetComponent<Rigidbody2D>();
    auto& pusher = *table.GetComponentInChildren<Draggable>();
    const Vector2 grip = PlaceOf(pusher), middle = table.puck->GetPosition();
    Down(grip);
    for (int i = 1; i <= 20; ++i) Move(grip + (middle - Vector2(0.1f, 0) - grip) * (i / 20.f));
    EXPECT_GT(body.GetVelocity().x, 0.5f);
    Lift(middle);
    world.StepFrames(60);
    EXPECT_NEAR(table.puck->GetPosition().y, middle.y, 0.5f) << "still on the table";
}

TEST_F(GameTablesTest, GoalsCountForTheSideOfThePuck) {
    auto& table = Spawn<AirHokey>("air-hockey", {0, 1});
    EXPECT_FALSE(table.leftScoreDisplay->GetGameObject().IsActiveSelf());
    table.TurnOn->SimulateTap();
    EXPECT_TRUE(table.leftScoreDisplay->GetGameObject().IsActiveSelf());
    const Vector2 middle = table.puck->GetPosition();
    auto& body = *table.puck->GetComponent<Rigidbody2D>();
    for (const float side : {-1.f, 1.f, 1.f}) {
        table.puck->SetX(side * 1.3f);
        body.SetVelocity({side * 3, 0});
        world.StepFrames(20);
        EXPECT_LT(std::abs(table.puck->GetPosition().x), 1.3f);
    }
    EXPECT_EQ(table.leftScoreDisplay->GetText(), "01");
    EXPECT_EQ(table.rightScoreDisplay->GetText(), "02");

    std::string shown;
    for (int goals = 3; goals <= 100; ++goals) {
        table.IncrementScoreForRight();
        table.UpdateScoreText();
        if (goals == 9 || goals == 10 || goals == 100) shown += table.rightScoreDisplay->GetText() + " ";
    }
    EXPECT_EQ(shown, "09 10 100 ");

    table.ComeToRest();
    world.StepFrames(30);
    EXPECT_FALSE(table.rightScoreDisplay->GetGameObject().IsActiveSelf());
    EXPECT_EQ(Vector2(table.puck->GetPosition()), middle);
}

TEST_F(GameTablesTest, ThePuckStaysBetweenTheGoals) {
    auto& table = Spawn<AirHokey>("air-hockey", {0, 1});
    auto& body = *table.puck->GetComponent<Rigidbody2D>();
    for (int i = 0; i < 60; ++i) {
        table.ResetPuck();
        body.SetVelocity({3 * std::cos(i * 0.7f), 3 * std::sin(i * 0.7f)});
        world.StepFrames(40);
        const Vector2 place = table.puck->GetLocalPosition();
        EXPECT_TRUE(std::abs(place.x) < 1.7f && std::abs(place.y - 0.225f) < 0.5f)
            << i << ": " << place.x << " " << place.y;
    }
}

struct PoolTableTest : GameTablesTest {
    static bool IsReady(const PoolTable& table) { return table.cueBallClickable->clickableCollider->IsEnabled(); }
    static bool HasCue(const PoolTable& table) { return table.cueRodTransform->GetGameObject().IsActiveSelf(); }
    /// Taps the cue ball, and tells which shot the balls make.
    std::string Shoot(PoolTable& table) {
        table.cueBallClickable->SimulateTap();
        EXPECT_FALSE(IsReady(table));
        EXPECT_TRUE(HasCue(table));
        world.StepFrames(45);
        const std::string shot = table.animator->GetStateName();
        world.StepFrames(30);
        EXPECT_FALSE(HasCue(table));
        return shot;
    }
};

TEST_F(PoolTableTest, EachTapIsTheNextShotOfAGame) {
    auto& table = Spawn<PoolTable>("pool-table", {0, 1});
    const Vector2 first = table.balls[1]->GetTransform().GetPosition();
    const std::string break1 = Shoot(table);
    EXPECT_TRUE(IsReady(table));
    EXPECT_NE(Vector2(table.balls[1]->GetTransform().GetPosition()), first);
    const std::string game = break1.substr(0, 1);
    for (const char* shot : {" 2", " 3"}) EXPECT_EQ(Shoot(table), game + shot);
    world.StepFrames(30);
    EXPECT_FALSE(table.balls[1]->IsEnabled());
    EXPECT_FALSE(IsReady(table));
    world.StepFrames(110);
    EXPECT_TRUE(table.balls[1]->IsEnabled());
    EXPECT_TRUE(IsReady(table));
    EXPECT_EQ(Vector2(table.balls[1]->GetTransform().GetPosition()), first);
    EXPECT_EQ(Shoot(table).substr(1), " 1");
}

TEST_F(PoolTableTest, OneThatWasLeftInAShotCanBePlayed) {
    auto& table = Spawn<PoolTable>("pool-table", {0, 1});
    table.cueBallClickable->SimulateTap();
    table.EnableDisableBalls(false);
    table.SetSortingForBall(2, 30);
    auto& later = Copy(table.GetGameObject(), {0, 1}, {}, &floor.GetTransform()).GetComponent<PoolTable>()[0];
    world.StepFrames(2);
    EXPECT_TRUE(IsReady(later));
    EXPECT_FALSE(HasCue(later));
    EXPECT_TRUE(later.balls[0]->IsEnabled());
    EXPECT_EQ(later.balls[2]->GetSortingOrder(), later.defaultBallSorting[2]);
    EXPECT_EQ(Shoot(later).substr(1), " 1");
}

TEST_F(PoolTableTest, ShortListsAreReported) {
    auto& table = Spawn<PoolTable>("pool-table", {0, 1});
    table.SetSortingForBall(9, 1);
    EXPECT_TRUE(world.TakeLog("There is no ball 9"));
    table.GetGameObject().SetActive(false);
    auto& broken = Copy(table.GetGameObject(), {0, 1}, {}, &floor.GetTransform()).GetComponent<PoolTable>()[0];
    broken.poolAnimations[1].cueRodRotations.pop_back();
    broken.GetGameObject().SetActive(true);
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("one of its lists is too short"));
    broken.cueBallClickable->SimulateTap();
    EXPECT_TRUE(IsReady(broken));
}

}  // namespace Framework::Custom
