#pragma once

#include "promotion/BaseBanner.h"

namespace Services {

/// Base of banners that show the games of their group in turn.
class RotatingBanner : public BaseBanner {
public:
    /// A tap was followed.
    ClickedGameDelegate ClickedGame;

    void OnDestroy() override;

protected:
    // Derived classes that override them call them.
    void Activate() override;
    void Deactivate() override;

    /// The key of the game's picture.
    virtual std::string GetPictureKey(const GameInfo& game) const = 0;
    virtual Customizer GetCusomizer(const GameInfo& game) const = 0;
    /// The next picture is there, or can't be had.
    virtual void ProgressEntry(const PicturePointer& picture) = 0;

    /// The game that is shown, or none.
    const ResolvedGameInfo* GetActiveGame() const;
    /// The next round begins with the game after that one.
    void SetActiveGameIndex(size_t index) { _activeGameIndex = index; }
    void SendClickedEvent(const ResolvedGameInfo& game);

private:
    void IterateGame() { ShowNextGame(this); }
    static Task<> ShowNextGame(Ref<RotatingBanner> self);
    void CancelIteration();

    std::optional<size_t> _activeGameIndex;
    std::optional<CancellationSource> _tokenSource;
    std::vector<std::shared_ptr<const GameInfo>> _impressions;  // those that were seen since it became active
};

}  // namespace Services
