#pragma once

#include "touch/Clickable.h"

namespace Framework::Custom {

/// What the fields of all boards of crosses and rings share. `Piece` is the class that derives from it.
template <class Piece>
class TicTacToePieceBase : public Behaviour {
public:
    // Set by the board.
    int32_t rowIndex = 0, columnIndex = 0;
    /// A cross, not a ring.
    bool value = false;
    /// Its own when none is given.
    Ref<Clickable> clickable;
    Ref<GameObject> xPiece, oPiece;
    // A finger has changed it. The board hears of it first.
    Event<Piece*> OnChanged;
    FrameworkEvent Changed;

    /// What a tap does.
    virtual void ChangeValue() = 0;

protected:
    void ListenToTaps() {
        if (!clickable) clickable = GetComponent<Clickable>();
        if (clickable) clickable->onPointerTap.Add(this, &TicTacToePieceBase::Tapped);
    }
    void Show(bool x, bool o) const {
        if (xPiece) xPiece->SetActive(x);
        if (oPiece) oPiece->SetActive(o);
    }

private:
    void Tapped(UpInputData) {
        ChangeValue();
        OnChanged(static_cast<Piece*>(this));
        Changed.Invoke();
    }
};

}  // namespace Framework::Custom
