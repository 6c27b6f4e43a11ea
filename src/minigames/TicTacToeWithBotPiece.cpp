#include "minigames/TicTacToeWithBotPiece.h"

namespace Framework::Custom {

void TicTacToeWithBotPiece::OnCreate() {
    if (!ticTacToe) ticTacToe = GetComponentInParent<TicTacToeWithBot>(Include::Inactive);
    ListenToTaps();
}

void TicTacToeWithBotPiece::ChangeToX() {
    value = true;
    Show(true, false);
}

void TicTacToeWithBotPiece::ChangeToO() {
    value = false;
    Show(false, true);
}

void TicTacToeWithBotPiece::ChangeValue() {
    alreadyUsed = true;
    if (clickable) clickable->SetEnabled(false);
    if (ticTacToe && ticTacToe->nextIsX)
        ChangeToX();
    else
        ChangeToO();
}

void TicTacToeWithBotPiece::Clear() {
    alreadyUsed = false;
    if (clickable) clickable->SetEnabled(true);
    Show(false, false);
}

}  // namespace Framework::Custom
