#include "online/games/AppConfigTracker.h"

#include "online/files/FileClientExtensions.h"

namespace Services::GameData {

Task<ConfigurationPointer> AppConfigTracker::UpdateConfigAsync(std::string configurationKey, CancellationToken token) {
    const auto self = shared_from_this();
    const ConfigurationPointer configuration =
        co_await LoadObjectFromJsonAsync<CrossPromoConfiguration>(_fileClient, configurationKey, token);
    if (configuration) UpdateGroups(configuration);
    co_return configuration;
}

void AppConfigTracker::UpdateGroups(const ConfigurationPointer& configuration) {
    _configuration = configuration;
    for (const GamesGroup& group : configuration->Groups) {
        StateData& state = _dataListeners[group.GroupKey];
        state.CurrentValue = GroupPointer(configuration, &group);
        state.Callbacks(state.CurrentValue);
    }
    ConfigurationChanged(configuration);
}

Subscription AppConfigTracker::SubscribeGroupChange(std::function<void(GroupPointer)> callback,
                                                    const std::string& key) {
    if (!callback) throw std::invalid_argument("Missing: callback");
    if (key.empty()) throw std::invalid_argument("Missing: key");
    StateData& state = _dataListeners[key];
    Subscription subscription = state.Callbacks.Add(callback);
    if (state.CurrentValue) callback(state.CurrentValue);
    return subscription;
}

}  // namespace Services::GameData
