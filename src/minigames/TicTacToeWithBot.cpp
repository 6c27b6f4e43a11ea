#include "minigames/TicTacToeWithBot.h"

#include "engine/core/World.h"

namespace Framework::Custom {

void TicTacToeWithBot::OnStart() {
    if (!SortOutPieces()) return;
    for (const auto& piece : pieces) piece->OnChanged.Add(this, &TicTacToeWithBot::PieceChanged);
    ClearPieces();
    Mark(*World::Get().random.Pick(pieces));
}

void TicTacToeWithBot::ClearPieces() {
    nextIsX = true;
    for (const auto& piece : pieces) piece->Clear();
    SetBlocked(false);
}

void TicTacToeWithBot::Mark(TicTacToeWithBotPiece& piece) {
    piece.ChangeValue();
    nextIsX = !nextIsX;
}

void TicTacToeWithBot::PieceChanged(TicTacToeWithBotPiece* piece) {
    nextIsX = !nextIsX;
    if (!IsGameOver(*piece)) BotPLacesPiece();
}

void TicTacToeWithBot::BotPLacesPiece() {
    const std::vector<TicTacToeWithBotPiece*> remaining = GetRemainingPieces();
    if (remaining.empty()) return;
    TicTacToeWithBotPiece& piece = *World::Get().random.Pick(remaining);
    Mark(piece);
    IsGameOver(piece);
}

bool TicTacToeWithBot::IsGameOver(const TicTacToeWithBotPiece& piece) {
    if (IsLineThrough(piece))
        PiecesMatch();
    else if (GetRemainingPieces().empty())
        GameFailed();
    else
        return false;
    return true;
}

void TicTacToeWithBot::PiecesMatch() {
    EndGame();
    TicTacToeBoard::PiecesMatch();
}

void TicTacToeWithBot::GameFailed() {
    EndGame();
    Failed.Invoke();
    OnFailed();
}

void TicTacToeWithBot::EndGame() {
    SetBlocked(true);
    CallAnew(&TicTacToeWithBot::ClearPieces, ClearDelay);
}

void TicTacToeWithBot::SetBlocked(bool blocked) const {
    if (blockerClickable) blockerClickable->GetGameObject().SetActive(blocked);
}

bool TicTacToeWithBot::IsDiagonalOneKind(const Line& line) const {
    Line marked = line;
    std::erase_if(marked, [](const TicTacToeWithBotPiece* piece) { return !piece->IsMarked(); });
    return marked.size() == 3 && IsOneKind(marked);
}

auto TicTacToeWithBot::GetRemainingPieces() const -> std::vector<TicTacToeWithBotPiece*> {
    std::vector<TicTacToeWithBotPiece*> remaining;
    for (const auto& piece : Live(pieces))
        if (!piece->IsMarked()) remaining.push_back(piece.Get());
    return remaining;
}

}  // namespace Framework::Custom
