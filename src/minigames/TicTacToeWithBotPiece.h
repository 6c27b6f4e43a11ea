#pragma once

#include "touch/Clickable.h"

namespace Framework::Custom {

class TicTacToeWithBot;

/// A field of the game against the robot. It is empty until somebody marks it, and then stays as it is until the next game.
class TicTacToeWithBotPiece : public Behaviour {
public:
    // Set by the board.
    int32_t rowIndex = 0, columnIndex = 0;
    /// A cross, not a ring.
    bool value = false;
    /// Its own when none is given.
    Ref<Clickable> clickable;
    Ref<GameObject> xPiece, oPiece;
    /// Only for marks that a finger has made.
    Event<TicTacToeWithBotPiece*> OnChanged;
    FrameworkEvent Changed;
    bool alreadyUsed = false;
    /// The one that it lies on when none is given.
    Ref<TicTacToeWithBot> ticTacToe;

    void ChangeToX() { Mark(true); }
    void ChangeToO() { Mark(false); }
    /// Marks it for whoever's turn it is.
    virtual void ChangeValue();
    void Clear();
    bool IsMarked() const { return alreadyUsed; }

    void OnCreate() override;

private:
    void Tapped(UpInputData data);
    void Mark(bool isX);
    void Show(bool x, bool o) const;
};

}  // namespace Framework::Custom

#include "minigames/TicTacToeWithBot.h"
