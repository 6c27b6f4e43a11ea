#pragma once

#include "touch/Clickable.h"

namespace Framework::Custom {

/// A field of a `TicTacToe` board. Each tap turns its cross into a ring, or back.
class TicTacToePiece : public Behaviour {
public:
    // Set by the board.
    int32_t rowIndex = 0, columnIndex = 0;
    /// A cross, not a ring.
    bool value = false;
    /// Its own when none is given.
    Ref<Clickable> clickable;
    Ref<GameObject> xPiece, oPiece;
    Event<TicTacToePiece*> OnChanged;
    FrameworkEvent Changed;

    void ChangeToX() { Show(true); }
    void ChangeToO() { Show(false); }
    bool IsMarked() const { return true; }

    void OnStart() override;

private:
    void Tapped(UpInputData data);
    void Show(bool isX) const;
};

}  // namespace Framework::Custom
