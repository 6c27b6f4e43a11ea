#include "minigames/locks/Kr21ThiefGame.h"
#include "rules/RulesParts.h"

namespace Framework::Custom {

struct ThiefGameTest : testing::Test {
    ThiefGameTest() {
        game.nextThiefDelay = {0.2f, 0.3f};
        game.deactivateThiefDelay = {0.4f, 0.5f};
        for (int i = 0; i < 3; ++i) {
            GameObject& thief = world.Spawn("thief");
            auto& clickable = thief.AddComponent<Clickable>();
            game.thieves.push_back({&thief, &clickable, &thief.AddComponent<SpriteRenderer>()});
        }
        game.OnStarted.listeners = {notes.Note("on")};
        game.OnStopped.listeners = {notes.Note("off")};
        game.OnWin.listeners = {notes.Note("won")};
        game.OnThiefCaught.listeners = {notes.Note("caught")};
    }
    int CountVisible() const {
        return int(
            std::ranges::count_if(game.thieves, [](auto& t) { return t.mainGameObject->IsActiveSelf() && !t.caught; }));
    }
    /// Catches whoever looks out, and answers how many ever did so at once.
    int Play(float seconds, bool isCatching) {
        int most = 0;
        for (int frame = 0; frame < 30 * seconds; ++frame) {
            world.StepFrames();
            most = std::max(most, CountVisible());
            for (auto& thief : game.thieves)
                if (isCatching && thief.mainGameObject->IsActiveSelf()) thief.clickable->SimulateTap();
        }
        return most;
    }

    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
    Kr21ThiefGame& game = world.Spawn<Kr21ThiefGame>("game");
};

TEST_F(ThiefGameTest, IsWonWhenAllAreCaughtAlsoAfterARestart) {
    world.StepFrames();
    EXPECT_EQ(CountVisible(), 0);
    game.StartGame();
    EXPECT_EQ(Play(2, false), 1);
    game.StopGame();
    game.StartGame();  // while the last round still waits
    EXPECT_EQ(CountVisible(), 1);
    EXPECT_EQ(Play(3, false), 1);
    EXPECT_EQ(notes.Take(), "on off on ");
    Play(6, true);
    EXPECT_EQ(notes.Take(), "caught caught caught off won ");
    EXPECT_TRUE(game.thieves[0].mainGameObject->IsActiveSelf());
    game.ResetGame();
    EXPECT_FALSE(game.thieves[0].mainGameObject->IsActiveSelf());
    game.StartGame();
    Play(6, true);
    EXPECT_EQ(notes.Take(), "on caught caught caught off won ");
}

TEST_F(ThiefGameTest, RemembersWhoWasCaught) {
    // As a room comes back that was left in the middle of it: one is caught, another one looks out.
    game.thieves[0].caught = true;
    game.thieves[0].clickable->SetEnabled(false);
    world.StepFrames();
    EXPECT_EQ(CountVisible(), 0);
    EXPECT_TRUE(game.thieves[0].mainGameObject->IsActiveSelf());
    game.StartGame();
    Play(5, true);
    EXPECT_EQ(notes.Take(), "on caught caught off won ");
}

}  // namespace Framework::Custom
