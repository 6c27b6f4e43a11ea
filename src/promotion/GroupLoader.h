#pragma once

#include "promotion/CrossPromoServices.h"

namespace Services {

/// Whether a game is marked as new: what its group says counts more than what it says itself.
bool IsNewGame(const ResolvedGameInfo& game, const std::string& propertyKey);

/// Base of what shows the games of one group. It follows the group, finds out about its games, orders them, leaves out
/// those that are no news, and tells the derived class to show the first of them.
class GroupLoader : public Behaviour, public CrossPromoServices {
public:
    std::string _groupKey;
    /// Most games at a time.
    int32_t _shownGamesNumber = 4;
    /// Also tells of games that are on this device already.
    bool _showInstalledApps = false;
    // Names of the switches in the group's settings: new games, those of groups that are shown, shuffled, or shown with
    // the new games first.
    std::string _newGamePropertyKey = "new_game", _enabledPropertyKey = "enabled";
    std::string _randomizeItemsPropertyKey = "randomize_order", _orderNewGames = "order_new";

    /// The last one that came, also where it is not shown; or none.
    const GroupPointer& GetGroup() const { return _group; }
    const std::vector<ResolvedGameInfo>& GetShownGames() const { return _shownGames; }

    // Derived classes that override them call them.
    void OnStart() override;
    void OnDestroy() override;

protected:
    /// Whether a group that is switched on is shown at all.
    virtual bool ShouldShow(const GamesGroup& group) = 0;
    /// Leaves out this very app, and what is installed.
    virtual bool ShouldShowGame(const GameInfoReference& reference, const GameInfo& info);
    /// The shown games are chosen: has ready what they need. The component may be gone before it ends. After an error
    /// the view stays as it was.
    virtual Task<> PrepareAsync(GroupPointer group, CancellationToken token);
    /// All is ready.
    virtual void UseShownGames() = 0;

private:
    static Task<> Updated(Ref<GroupLoader> self, GroupPointer group);

    GroupPointer _group;
    std::vector<ResolvedGameInfo> _shownGames;
    std::optional<CancellationSource> _tokenSource;
    Subscription _following;
};

}  // namespace Services
