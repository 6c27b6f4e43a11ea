#include "minigames/TicTacToe.h"

#include "minigames/TicTacToeWithBot.h"
#include "rules/RulesParts.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

struct TicTacToeTest : testing::Test {
    template <class Board, class Piece>
    Board& SpawnBoard(int count = 9) {
        auto& board = world.Spawn<Board>("board");
        board.Match.listeners = {notes.Note("match")};
        for (int i = 0; i < count; ++i) {
            GameObject& field = world.Spawn("field", {}, &board.GetTransform());
            field.AddComponent<Clickable>().inputCoolDown = 0;
            auto& piece = field.AddComponent<Piece>();
            piece.xPiece = &world.Spawn("x", {}, &field.GetTransform());
            piece.oPiece = &world.Spawn("o", {}, &field.GetTransform());
            board.pieces.push_back(&piece);
        }
        return board;
    }
    template <class Board>
    void Tap(Board& board, int field) {
        board.pieces[field]->template GetComponent<Clickable>()->SimulateTap();
        world.StepFrames();
    }

    TestWorld world;
    Notes& notes = world.Spawn<Notes>("notes");
};

TEST_F(TicTacToeTest, ATapThatCompletesALineIsAMatch) {
    struct Case {
        const char* crosses;  // at first
        int tap;
        bool isMatch;
    };
    const Case cases[] = {{"xx..x.x.x", 2, true}, {"x..xo..xo", 6, true},  {"xo..x.xo.", 8, true},
                          {"..x.x....", 6, true}, {"xx.x..x..", 4, false}, {"xx.xx.x..", 4, false}};
    for (const Case& each : cases) {
        auto& board = SpawnBoard<TicTacToe, TicTacToePiece>();
        for (int i = 0; i < 9; ++i) board.pieces[i]->value = each.crosses[i] == 'x';
        board.pieces[each.tap]->Changed.listeners = {notes.Note("changed")};
        world.StepFrames();
        Tap(board, each.tap);
        EXPECT_EQ(notes.Take(), each.isMatch ? "match changed " : "changed ") << each.crosses;
        EXPECT_EQ(board.pieces[each.tap]->xPiece->IsActiveSelf(), each.crosses[each.tap] != 'x');
    }
}

TEST_F(TicTacToeTest, ABoardThatLacksPiecesSaysSo) {
    auto& board = SpawnBoard<TicTacToe, TicTacToePiece>(8);
    auto& robot = SpawnBoard<TicTacToeWithBot, TicTacToeWithBotPiece>(8);
    world.StepFrames();
    EXPECT_TRUE(world.TakeLog("The board lacks pieces"));
    EXPECT_TRUE(world.TakeLog("The board lacks pieces"));
    robot.rowCount = 1 << 16;  // from a damaged save; its square is 0 in as many bits
    robot.OnStart();
    EXPECT_TRUE(world.TakeLog("The board lacks pieces"));
    Tap(board, 0);
    Tap(robot, 0);
    EXPECT_EQ(notes.Take(), "");
}

struct RobotGameTest : TicTacToeTest {
    RobotGameTest() {
        board.Failed.listeners = {notes.Note("failed")};
        board.blockerClickable = &world.Spawn<Clickable>("blocker");
        world.StepFrames();
    }
    int CountMarks(bool crosses) const {
        return int(std::ranges::count_if(board.pieces,
                                         [=](auto& piece) { return piece->alreadyUsed && piece->value == crosses; }));
    }
    bool IsOver() const { return board.blockerClickable->GetGameObject().IsActiveSelf(); }

    TicTacToeWithBot& board = SpawnBoard<TicTacToeWithBot, TicTacToeWithBotPiece>();
};

TEST_F(RobotGameTest, TheRobotAnswersUntilALineOrAFullBoardEndsTheGame) {
    EXPECT_EQ(CountMarks(true), 1);  // it opens the first game
    std::string outcomes;
    for (int game = 0; game < 60; ++game) {
        for (int field = 0; !IsOver(); ++field) {
            ASSERT_LT(field, 9);
            if (board.pieces[field]->alreadyUsed) continue;
            const int before = CountMarks(true) + CountMarks(false);
            Tap(board, field);
            if (!IsOver()) {
                EXPECT_EQ(CountMarks(true) + CountMarks(false), before + 2);
            }
        }
        const std::string outcome = notes.Take();
        EXPECT_TRUE(outcome == "match " || outcome == "failed ") << outcome;
        outcomes += outcome;
        // For a second nobody can play on; then the board is empty, and stays so.
        world.Run(0.8f);
        EXPECT_TRUE(IsOver());
        world.Run(0.3f);
        EXPECT_FALSE(IsOver());
        EXPECT_EQ(CountMarks(true) + CountMarks(false), 0);
    }
    EXPECT_NE(outcomes.find("match"), std::string::npos);
    EXPECT_NE(outcomes.find("failed"), std::string::npos);
    Tap(board, 4);
    EXPECT_TRUE(board.pieces[4]->value);  // from the second game on the child begins
    EXPECT_EQ(CountMarks(false), 1);
    world.Run(1.5f);
    EXPECT_EQ(CountMarks(true), 1);
}

}  // namespace Framework::Custom
