#include "promotion/RotatingBanner.h"

namespace Services {

void RotatingBanner::OnDestroy() {
    BaseBanner::OnDestroy();
    CancelIteration();
}

void RotatingBanner::Activate() {
    const bool hasGames = !GetShownGames().empty();
    if (hasGames) {
        _impressions.clear();
        IterateGame();
    }
    SendDisplayEvent(hasGames);
}
void RotatingBanner::Deactivate() { CancelIteration(); }

void RotatingBanner::CancelIteration() {
    if (_tokenSource) _tokenSource->Cancel();
    _tokenSource.reset();
    CancelCalls(&RotatingBanner::IterateGame);
}

Task<> RotatingBanner::ShowNextGame(Ref<RotatingBanner> self) {
    self->CancelIteration();
    const std::vector<ResolvedGameInfo>& games = self->GetShownGames();
    if (games.empty()) co_return;
    const CancellationToken token = self->_tokenSource.emplace().GetToken();
    const size_t next = self->_activeGameIndex ? (*self->_activeGameIndex + 1) % games.size() : 0;
    const std::shared_ptr<const GameInfo> game = games[next].Info;
    const PicturePointer picture = co_await self->LoadPicture(self->GetPictureKey(*game), token);
    if (!self || token.IsCancelled()) co_return;

    self->_activeGameIndex = next;
    self->ProgressEntry(picture);
    auto& seen = self->_impressions;
    if (std::find(seen.begin(), seen.end(), game) == seen.end()) {
        seen.push_back(game);
        self->DispatchImpressionGameEvent(*game, self->GetCusomizer(*game));
    }
    self->CallLater(&RotatingBanner::IterateGame, self->_changeDisplayedGameDelay);
}

const ResolvedGameInfo* RotatingBanner::GetActiveGame() const {
    const std::vector<ResolvedGameInfo>& games = GetShownGames();
    return _activeGameIndex && *_activeGameIndex < games.size() ? &games[*_activeGameIndex] : nullptr;
}

void RotatingBanner::SendClickedEvent(const ResolvedGameInfo& game) {
    ClickedGame(GetGroup(), game, GetCusomizer(*game.Info));
}

}  // namespace Services
