#include "minigames/TicTacToe.h"

namespace Framework::Custom {

void TicTacToe::OnStart() {
    if (!SortOutPieces()) return;
    for (const auto& piece : pieces) piece->OnChanged.Add(this, &TicTacToe::PieceChanged);
}

void TicTacToe::PieceChanged(TicTacToePiece* piece) {
    if (IsLineThrough(*piece)) PiecesMatch();
}

}  // namespace Framework::Custom
