#pragma once

#include "framework/core/Debug.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// What games on a square board of crosses and rings share: which piece stands where, and whether a line is of one kind.
template <class Piece>
class TicTacToeBoard : public Behaviour {
public:
    /// Row by row.
    std::vector<Ref<Piece>> pieces;
    int32_t rowCount = 3;
    /// A line is complete. Told in code last.
    FrameworkEvent Match;
    Event<> OnMatch;

    /// Tells each piece where it stands. A board that lacks pieces says so, and then does nothing.
    bool SortOutPieces() {
        const bool isComplete = rowCount > 0 && pieces.size() >= static_cast<uint64_t>(rowCount) * rowCount &&
                                std::ranges::all_of(pieces, [](const auto& piece) { return bool(piece); });
        if (!isComplete) {
            Debug::LogError("The board lacks pieces", this);
            return false;
        }
        for (int32_t i = 0; i < rowCount * rowCount; ++i) {
            pieces[i]->rowIndex = i / rowCount;
            pieces[i]->columnIndex = i % rowCount;
        }
        return true;
    }
    bool CheckRow(int32_t rowIndex) const {
        return IsOneKind(GetLine([=](const Piece& piece) { return piece.rowIndex == rowIndex; }));
    }
    bool CheckColumn(int32_t columnIndex) const {
        return IsOneKind(GetLine([=](const Piece& piece) { return piece.columnIndex == columnIndex; }));
    }
    /// Either diagonal, as far as it leads through that place.
    bool CheckDiagonal(int32_t rowIndex, int32_t columnIndex) const {
        const auto isFalling = [](const Piece& piece) { return piece.rowIndex == piece.columnIndex; };
        const auto isRising = [=, this](const Piece& piece) {
            return piece.rowIndex + piece.columnIndex + 1 == rowCount;
        };
        return (rowIndex == columnIndex && IsDiagonalOneKind(GetLine(isFalling))) ||
               (rowIndex + columnIndex + 1 == rowCount && IsDiagonalOneKind(GetLine(isRising)));
    }
    virtual void PiecesMatch() {
        Match.Invoke();
        OnMatch();
    }

protected:
    using Line = std::vector<const Piece*>;

    bool IsLineThrough(const Piece& piece) const {
        return CheckRow(piece.rowIndex) || CheckColumn(piece.columnIndex) ||
               CheckDiagonal(piece.rowIndex, piece.columnIndex);
    }
    /// Whether all of them are marked, and alike.
    static bool IsOneKind(const Line& line) {
        return std::ranges::all_of(
            line, [&](const Piece* piece) { return piece->IsMarked() && piece->value == line.front()->value; });
    }
    virtual bool IsDiagonalOneKind(const Line& line) const { return IsOneKind(line); }

private:
    template <class Test>
    Line GetLine(const Test& belongs) const {
        Line line;
        for (const auto& piece : Live(pieces))
            if (belongs(*piece)) line.push_back(piece.Get());
        return line;
    }
};

}  // namespace Framework::Custom
