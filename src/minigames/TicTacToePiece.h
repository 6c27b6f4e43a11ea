#pragma once

#include "minigames/TicTacToePieceBase.h"

namespace Framework::Custom {

/// A field of a `TicTacToe` board. Each tap turns its cross into a ring, or back.
class TicTacToePiece : public TicTacToePieceBase<TicTacToePiece> {
public:
    void ChangeToX() { Show(true, false); }
    void ChangeToO() { Show(false, true); }
    void ChangeValue() override;
    bool IsMarked() const { return true; }

    void OnStart() override;
};

}  // namespace Framework::Custom
