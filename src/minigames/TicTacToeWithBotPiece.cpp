#include "minigames/TicTacToeWithBotPiece.h"

namespace Framework::Custom {

void TicTacToeWithBotPiece::OnCreate() {
    if (!ticTacToe) ticTacToe = GetComponentInParent<TicTacToeWithBot>(Include::Inactive);
    if (!clickable) clickable = GetComponent<Clickable>();
    if (clickable) clickable->onPointerTap.Add(this, &TicTacToeWithBotPiece::Tapped);
}

void TicTacToeWithBotPiece::Tapped(UpInputData) {
    ChangeValue();
    OnChanged(this);
    Changed.Invoke();
}

void TicTacToeWithBotPiece::ChangeValue() {
    alreadyUsed = true;
    if (clickable) clickable->SetEnabled(false);
    Mark(ticTacToe && ticTacToe->nextIsX);
}

void TicTacToeWithBotPiece::Clear() {
    alreadyUsed = false;
    if (clickable) clickable->SetEnabled(true);
    Show(false, false);
}

void TicTacToeWithBotPiece::Mark(bool isX) {
    value = isX;
    Show(isX, !isX);
}

void TicTacToeWithBotPiece::Show(bool x, bool o) const {
    if (xPiece) xPiece->SetActive(x);
    if (oPiece) oPiece->SetActive(o);
}

}  // namespace Framework::Custom
