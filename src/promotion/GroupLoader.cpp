#include "promotion/GroupLoader.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "promotion/CrossPromoCoreBehaviour.h"
#include "promotion/ScriptableCrossPromoEvents.h"

namespace Services {

bool IsNewGame(const ResolvedGameInfo& game, const std::string& propertyKey) {
    const auto* property = TryGetProperty<BooleanDynamicProperty>(game.Reference, propertyKey);
    if (!property) property = TryGetProperty<BooleanDynamicProperty>(*game.Info, propertyKey);
    return property && property->Value;
}

void GroupLoader::OnStart() {
    if (_groupKey.empty()) throw std::logic_error("_groupKey");
    if (!CrossPromoCore) throw std::logic_error("CrossPromoCore");
    if (!FileClientCore) throw std::logic_error("FileClientCore");
    if (!Events) {
        Debug::LogInfo("events groupLoader is null", this);
        throw std::logic_error("Events");
    }
    const Ref<GroupLoader> self(this);
    _following = CrossPromoCore->SubscribeGroupChange([self](GroupPointer group) { Updated(self, group); }, _groupKey);
}

void GroupLoader::OnDestroy() {
    _following.End();
    if (_tokenSource) _tokenSource->Cancel();
}

Task<> GroupLoader::Updated(Ref<GroupLoader> self, GroupPointer group) {
    if (self->_tokenSource) self->_tokenSource->Cancel();
    const CancellationToken token = self->_tokenSource.emplace().GetToken();
    self->_group = group;
    if (group->FindBoolean(self->_enabledPropertyKey) == false) {
        Debug::LogInfo("Won t show " + group->GroupKey + " group because its disabled");
        co_return;
    }
    IFileClient* client = self->GetFileClient();
    if (!client || !self->ShouldShow(*group)) co_return;
    std::vector<ResolvedGameInfo> games = co_await LoadInfosAsync(group->Items, *client, token);
    if (!self || token.IsCancelled()) co_return;
    CheckRandomize(*group, games, self->_randomizeItemsPropertyKey);
    CheckOrder(*group, games, self->_orderNewGames,
               [&](const ResolvedGameInfo& game) { return IsNewGame(game, self->_newGamePropertyKey); });

    std::vector<ResolvedGameInfo> shown;
    for (const ResolvedGameInfo& game : games) {
        if (self->ShouldShowGame(game.Reference, *game.Info)) shown.push_back(game);
        if (static_cast<int32_t>(shown.size()) >= self->_shownGamesNumber) break;
    }
    self->_shownGames = std::move(shown);
    co_await self->PrepareAsync(group, token);
    if (self && !token.IsCancelled()) self->UseShownGames();
}

bool GroupLoader::ShouldShowGame(const GameInfoReference&, const GameInfo& info) {
    if (info.BundleIdentifier == Device::Get().GetPackage().identifier) return false;
    return _showInstalledApps || !IsAppInstalled(info);
}

Task<> GroupLoader::PrepareAsync(GroupPointer, CancellationToken) { co_return; }

}  // namespace Services
