#include "characters/PeopleFixture.h"
#include "framework/sound/SoundManager.h"
#include "minigames/GameWithRacket.h"
#include "minigames/Karrow21_FootBallPlayer.h"
#include "minigames/PingPong.h"
#include "minigames/ThrowBallGame.h"

namespace Framework::Custom {

/// People with the town's own balls and rackets.
struct BallGamesTest : PeopleFixture {
    BallGamesTest() { AddManager(*Resources::Get().Load<SoundManager>("SoundManager")); }

    /// Somebody in this place with that in the left hand.
    CharacterController& SpawnPlayer(const char* name, float x, const Component* held = nullptr) {
        auto& person = Spawn(name, {x, 1});
        EXPECT_TRUE(!held || Put(*held, *person.socketData.handLeft));
        return person;
    }
    GameWithRacket& SpawnRacketPlayer(const char* name, float x) {
        auto& racket = Spawn<GameWithRacket>("racket", {x, 1});
        SpawnPlayer(name, x, &racket);
        return racket;
    }
    static bool IsTouchable(const Draggable& ball) { return ball.draggableCollider->IsEnabled(); }
    /// It has left its game: it can be taken, lies among the other things, and no hand or racket has it.
    static bool IsFree(const Draggable& ball) {
        return IsTouchable(ball) && ball.sortingGroup->GetSortingLayerId() == SortingLayers::Interactive &&
               !ball.GetComponentInParent<Socket>(Include::Inactive);
    }
    /// The place farthest to that side in so many frames.
    float GetFarthest(const Draggable& ball, float side, int frames) {
        float farthest = PlaceOf(ball).x;
        for (int i = 0; i < frames; ++i) {
            world.StepFrames();
            farthest = side * std::max(side * farthest, side * PlaceOf(ball).x);
        }
        return farthest;
    }
};

TEST_F(BallGamesTest, RacketsHitABallToAndFroUntilOneHasMoved) {
    auto& left = SpawnRacketPlayer("mia", -2);
    auto& right = SpawnRacketPlayer("kofi", 2);
    auto& ball = Spawn<Draggable>("racket-ball", {0, 1});
    ASSERT_TRUE(Put(ball, *left.ballSocket));
    EXPECT_FALSE(IsTouchable(ball));
    const float there = right.ballSocket->GetTransform().GetPosition().x;
    const float here = left.ballSocket->GetTransform().GetPosition().x;
    EXPECT_NEAR(GetFarthest(ball, 1, 40), there, 0.2f);
    EXPECT_NEAR(GetFarthest(ball, -1, 30), here, 0.2f);

    // A second one finds the racket busy.
    auto& other = Spawn<Draggable>("racket-ball", {0, 1});
    Put(other, *left.ballSocket);
    EXPECT_TRUE(IsFree(other));

    Transform& partner = right.character->GetTransform();
    partner.SetX(partner.GetPosition().x + 0.15f);
    world.StepFrames(60);
    partner.SetX(partner.GetPosition().x + 0.15f);
    world.StepFrames(60);
    EXPECT_TRUE(IsFree(ball));
    // Put down much later, the racket takes no ball out of anybody's hand.
    Socket& hand = *right.character->socketData.handRight;
    ASSERT_TRUE(Put(ball, hand));
    left.draggableSocketHandler->DiscardFromCurrentSocket(true);
    EXPECT_EQ(hand.GetCount(), 1);
}

TEST_F(BallGamesTest, ARacketLooksForAPartnerAFewStepsAway) {
    auto& racket = SpawnRacketPlayer("mia", -4);
    SpawnRacketPlayer("kofi", -2.5f);
    EXPECT_EQ(racket.FindClosestInHandRacketInScene(), nullptr);
    SpawnRacketPlayer("oskar", 4);
    EXPECT_EQ(racket.FindClosestInHandRacketInScene(), nullptr);
    auto& right = SpawnRacketPlayer("mei", 1);
    EXPECT_EQ(racket.FindClosestInHandRacketInScene(), &right);
    // Once there is somebody at the right distance, it may be anybody who is nearer.
    auto& next = SpawnRacketPlayer("nora", -3);
    EXPECT_EQ(racket.FindClosestInHandRacketInScene(), &next);
    right.draggableSocketHandler->DiscardFromCurrentSocket(true);
    EXPECT_EQ(racket.FindClosestInHandRacketInScene(), nullptr);
}

TEST_F(BallGamesTest, SeatedPeopleThrowABall) {
    auto& game = Spawn<ThrowBallGame>("toadstools", {0, 1});
    auto& ball = Spawn<Draggable>("catch-ball", {0, 1});
    auto& hat = Spawn<Draggable>("cap", {0, 1});
    auto& left = SpawnPlayer("mia", -3, &ball);
    auto& right = SpawnPlayer("kofi", 3, &hat);
    ASSERT_TRUE(Put(left, *game.leftSocket));
    EXPECT_TRUE(left.IsLeftHandFull());
    ASSERT_TRUE(Put(right, *game.rightSocket));
    EXPECT_FALSE(right.IsLeftHandFull()) << "the hat";

    // Inner hands: the left person's left one has the larger x.
    const float there = right.socketData.handRight->GetTransform().GetPosition().x;
    float highest = 0;
    for (int i = 0; i < 60 && !right.IsRightHandFull(); ++i) {
        world.StepFrames();
        highest = std::max(highest, PlaceOf(ball).x);
    }
    EXPECT_TRUE(right.IsRightHandFull()) << "it catches";
    EXPECT_NEAR(highest, there, 0.2f);
    // Taken away right after the catch, nobody keeps an arm up.
    game.ComeToRest();
    EXPECT_FALSE(right.IsRightHandFull());
    EXPECT_TRUE(IsFree(ball));

    // Both still sit there: the ball starts a new game, and a finger ends it.
    ASSERT_TRUE(Put(ball, *right.socketData.handLeft));
    EXPECT_FALSE(right.IsLeftHandFull());
    world.StepFrames(5);
    ball.PointerDown(PlaceOf(ball), 0, 0);
    ball.PointerUp(PlaceOf(ball), 0, 0, true);
    world.StepFrames(60);
    EXPECT_NEAR(PlaceOf(ball).y, 1, 0.5f) << "on the floor";

    // Who gets up ends it, too, and keeps a ball from then on.
    ASSERT_TRUE(Put(ball, *left.socketData.handLeft));
    world.StepFrames(5);
    EXPECT_FALSE(IsFree(ball));
    game.rightSocket->TryToRemoveAll(true, false);
    EXPECT_TRUE(IsFree(ball));
    ASSERT_TRUE(Put(ball, *right.socketData.handLeft));
    EXPECT_TRUE(right.IsLeftHandFull());
}

TEST_F(BallGamesTest, PingPongNeedsTwoRackets) {
    auto& game = Spawn<PingPong>("ping-pong", {0, 1});
    auto& mia = SpawnPlayer("mia", -3);
    auto& kofi = SpawnPlayer("kofi", 3);
    auto& coral = Spawn<Draggable>("pong-racket", {-3, 1});
    auto& plum = Spawn<Draggable>("pong-racket", {3, 1});
    auto& ball = Spawn<Draggable>("pong-ball", {0, 1});
    const auto play = [&](const Draggable& racket, const Draggable& with) {
        EXPECT_TRUE(Put(with, *racket.GetComponentInChildren<Socket>()));
        return game.IsPlaying();
    };
    ASSERT_TRUE(Put(mia, *game.places[0].socket) && Put(kofi, *game.places[1].socket));
    ASSERT_TRUE(Put(coral, *mia.socketData.handLeft));
    EXPECT_FALSE(play(coral, ball));
    ball.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(true);

    ASSERT_TRUE(Put(plum, *kofi.socketData.handRight));
    EXPECT_TRUE(play(coral, ball));
    EXPECT_GT(GetFarthest(ball, 1, 40), 0.3f);
    world.StepFrames(200);
    EXPECT_TRUE(game.IsPlaying());

    // A second ball takes its place.
    auto& other = Spawn<Draggable>("pong-ball", {0, 1});
    EXPECT_TRUE(play(plum, other));
    EXPECT_TRUE(IsFree(ball));
    EXPECT_FALSE(IsTouchable(other));

    // They change sides, each with the own racket.
    for (const CharacterController* person : {&mia, &kofi})
        person->GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(true);
    world.StepFrames(30);
    EXPECT_FALSE(game.IsPlaying());
    EXPECT_TRUE(IsFree(other));
    ASSERT_TRUE(Put(mia, *game.places[1].socket) && Put(kofi, *game.places[0].socket));
    EXPECT_EQ(game.places[0].thisRacketDraggable.Get(), &plum);
    EXPECT_TRUE(play(plum, ball));

    // The one in the other hand will do.
    auto& spare = Spawn<Draggable>("pong-racket", {3, 1});
    ASSERT_TRUE(Put(spare, *kofi.socketData.handLeft));
    plum.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(true);
    world.StepFrames(60);
    EXPECT_TRUE(game.IsPlaying());
    spare.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(true);
    world.StepFrames(30);
    EXPECT_TRUE(IsFree(ball));
}

TEST_F(BallGamesTest, ThePlayerShootsAtTheGoal) {
    auto& player = Spawn<Karrow21_FootBallPlayer>("football-goal", {0, 1});
    auto& ball = Spawn<Draggable>("football", {-3, 1});
    auto* handler = ball.GetComponent<DraggableSocketHandler>();
    ASSERT_TRUE(Put(ball, *player.ballSocket));  // nobody keeps the goal
    EXPECT_EQ(player.socketSortingGroup->GetSortingOrder(), player.ballEndSortingOrder);
    world.StepFrames(5);
    EXPECT_EQ(player.socketSortingGroup->GetSortingOrder(), player.ballStartSortingOrder);
    EXPECT_GT(PlaceOf(ball).y, 1);
    world.StepFrames(60);
    EXPECT_TRUE(IsFree(ball));
    EXPECT_EQ(player.socketSortingGroup->GetSortingOrder(), player.ballEndSortingOrder);
    EXPECT_GE(PlaceOf(ball).x, player.leftLimitToHitBall->GetPosition().x - 0.01f);

    // Taken in flight, or saved then.
    ASSERT_TRUE(Put(ball, *player.ballSocket));
    world.StepFrames(5);
    handler->DiscardFromCurrentSocket(false);
    const Vector2 place = PlaceOf(ball);
    EXPECT_EQ(player.socketSortingGroup->GetSortingOrder(), player.ballEndSortingOrder);
    world.StepFrames(10);
    EXPECT_EQ(PlaceOf(ball), place);
    ASSERT_TRUE(Put(ball, *player.ballSocket));
    world.StepFrames(5);
    player.ComeToRest();
    EXPECT_TRUE(IsFree(ball));

    auto& keeper = Spawn("mia", {0, 1});
    ASSERT_TRUE(Put(keeper, *player.gateKeeper->gateKeeperSocket));
    const float before = PlaceOf(keeper).x;
    player.gateKeeper->DefendGate(before + 1);
    world.StepFrames(5);
    const float after = PlaceOf(keeper).x;
    EXPECT_GT(after, before + 0.05f);
    keeper.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(false);
    world.StepFrames(10);
    EXPECT_EQ(PlaceOf(keeper).x, after);
}

}  // namespace Framework::Custom
