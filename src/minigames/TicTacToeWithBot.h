#pragma once

#include "minigames/TicTacToeBoard.h"
#include "minigames/TicTacToeWithBotPiece.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Three in a row against a robot, which answers each mark at once, in any free field. A complete line of either side is a
/// match, a full board without one has failed; after a moment the next game begins. Each visit begins a new one, with a
/// cross of the robot's.
class TicTacToeWithBot : public TicTacToeBoard<TicTacToeWithBotPiece> {
public:
    /// Seconds from the end of a game to the next one.
    static constexpr int ClearDelay = 1;

    /// Lies over the board, and keeps fingers off it while it is active.
    Ref<Clickable> blockerClickable;
    bool nextIsX = false;
    FrameworkEvent Failed;
    Event<> OnFailed;

    void PiecesMatch() override;
    void GameFailed();
    WIRED void ClearPieces();
    void BotPLacesPiece();
    /// Also tells of it.
    bool IsGameOver(const TicTacToeWithBotPiece& piece);

    void OnStart() override;

private:
    bool IsDiagonalOneKind(const Line& line) const override;
    void PieceChanged(TicTacToeWithBotPiece* piece);
    void Mark(TicTacToeWithBotPiece& piece);
    void EndGame();
    void SetBlocked(bool blocked) const;
    std::vector<TicTacToeWithBotPiece*> GetRemainingPieces() const;
};

}  // namespace Framework::Custom
