#pragma once

#include <map>

#include "online/files/IFileClient.h"
#include "online/games/GameInfo.h"

namespace Services::GameData {

using ConfigurationPointer = std::shared_ptr<const CrossPromoConfiguration>;
using GroupPointer = std::shared_ptr<const GamesGroup>;

/// Loads a configuration of apps and tells those who wait for one of its groups.
class AppConfigTracker : public std::enable_shared_from_this<AppConfigTracker> {
public:
    /// The client has to outlive it.
    explicit AppConfigTracker(IFileClient& fileClient) : _fileClient(fileClient) {}

    Event<ConfigurationPointer> ConfigurationChanged;
    /// The last one that was loaded, or none.
    const ConfigurationPointer& GetConfiguration() const { return _configuration; }

    /// The configuration, or none where it can't be had.
    Task<ConfigurationPointer> UpdateConfigAsync(std::string configurationKey, CancellationToken token = {});
    /// Tells each new group of that key, and at once the one that is there, for as long as the subscription lives.
    [[nodiscard]] Subscription SubscribeGroupChange(std::function<void(GroupPointer)> callback, const std::string& key);

private:
    struct StateData {
        Event<GroupPointer> Callbacks;
        GroupPointer CurrentValue;
    };
    void UpdateGroups(const ConfigurationPointer& configuration);

    IFileClient& _fileClient;
    std::map<std::string, StateData> _dataListeners;
    ConfigurationPointer _configuration;
};

}  // namespace Services::GameData
