#include "minigames/TicTacToePiece.h"

namespace Framework::Custom {

void TicTacToePiece::OnStart() {
    if (!clickable) clickable = GetComponent<Clickable>();
    if (clickable) clickable->onPointerTap.Add(this, &TicTacToePiece::Tapped);
    Show(value);
}

void TicTacToePiece::Tapped(UpInputData) {
    value = !value;
    Show(value);
    OnChanged(this);
    Changed.Invoke();
}

void TicTacToePiece::Show(bool isX) const {
    if (xPiece) xPiece->SetActive(isX);
    if (oPiece) oPiece->SetActive(!isX);
}

}  // namespace Framework::Custom
