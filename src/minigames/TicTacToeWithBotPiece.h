#pragma once

#include "minigames/TicTacToePieceBase.h"

namespace Framework::Custom {

class TicTacToeWithBot;

/// A field of the game against the robot. It is empty until somebody marks it, and then stays as it is until the next game.
class TicTacToeWithBotPiece : public TicTacToePieceBase<TicTacToeWithBotPiece> {
public:
    bool alreadyUsed = false;
    /// The one that it lies on when none is given.
    Ref<TicTacToeWithBot> ticTacToe;

    void ChangeToX();
    void ChangeToO();
    /// Marks it for whoever's turn it is.
    void ChangeValue() override;
    void Clear();
    bool IsMarked() const { return alreadyUsed; }

    void OnCreate() override;
};

}  // namespace Framework::Custom

#include "minigames/TicTacToeWithBot.h"
