#pragma once

#include "promotion/GroupLoader.h"

namespace Services {

/// Whoever wants to know of taps on a game: its group, the game, and where it was shown.
using ClickedGameDelegate = Event<const GroupPointer&, const ResolvedGameInfo&, const Customizer&>;

/// A picture of neighbour towns beside the game. It is shown as long as somebody wants it and its group has come.
class BaseBanner : public GroupLoader {
public:
    /// The switch of animators that shows and hides what they move.
    std::string _isVisibleAnimatorKey = "IsVisible";
    /// How long one game is shown, in seconds.
    float _changeDisplayedGameDelay = 2;

    /// The banner is shown: with games, or without any, which leaves nothing to see.
    Event<bool> Display;

    bool CanShow() const { return _canShow; }
    void SetCanShow(bool canShow);

    void OnEnable() override;
    void OnDisable() override;

protected:
    bool ShouldShow(const GamesGroup&) override { return true; }
    void UseShownGames() override;
    virtual void Activate() = 0;
    virtual void Deactivate() = 0;

    bool IsLoaded() const { return _loaded; }
    void SetLoaded() { _loaded = true; }
    void SendDisplayEvent(bool shown) { Display(shown); }
    /// Somebody has seen the game.
    void DispatchImpressionGameEvent(const GameInfo& game, const Customizer& customizer);

private:
    bool _loaded = false, _canShow = false;
};

}  // namespace Services
