#pragma once

#include "minigames/TicTacToeBoard.h"
#include "minigames/TicTacToePiece.h"

namespace Framework::Custom {

/// A board of fields that a tap turns over. A tap that completes a row, a column or a diagonal of one kind is a match.
class TicTacToe : public TicTacToeBoard<TicTacToePiece> {
public:
    void OnStart() override;

private:
    void PieceChanged(TicTacToePiece* piece);
};

}  // namespace Framework::Custom
