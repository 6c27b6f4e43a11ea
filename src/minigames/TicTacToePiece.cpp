#include "minigames/TicTacToePiece.h"

namespace Framework::Custom {

void TicTacToePiece::OnStart() {
    ListenToTaps();
    Show(value, !value);
}

void TicTacToePiece::ChangeValue() {
    value = !value;
    Show(value, !value);
}

}  // namespace Framework::Custom
