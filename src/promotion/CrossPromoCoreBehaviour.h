#pragma once

#include "promotion/CrossPromoServices.h"

namespace Services {

/// Fetches, once in its life, which games this app tells of, and hands each group of them to those who follow it.
class CrossPromoCoreBehaviour : public Behaviour {
public:
    Ref<Services::FileClientCore> _fileClientCore;
    // The key of the configuration for each platform, the first one for all others; "{0}" stands for this app's package
    // identifier. No build reads the last one yet.
    std::string FallbackConfigurationKey, AndroidConfigurationKey, IosConfigurationKey;

    /// A configuration has come, and all its groups were handed out.
    Event<ConfigurationPointer> ConfigurationChanged;
    /// None until it has come.
    ConfigurationPointer GetConfiguration() const { return _tracker ? _tracker->GetConfiguration() : nullptr; }
    /// Tells each new group of that key, and at once the one that is there, for as long as the subscription lives.
    [[nodiscard]] Subscription SubscribeGroupChange(std::function<void(GroupPointer)> callback, const std::string& key);
    std::string GetConfigurationKey() const;

    void OnStart() override;
    void OnDestroy() override;

private:
    static Task<> UpdateConfig(Ref<CrossPromoCoreBehaviour> self, CancellationToken token);
    GameData::AppConfigTracker& GetTracker();

    std::shared_ptr<GameData::AppConfigTracker> _tracker;
    CancellationSource _cancellationTokenSource;
};

}  // namespace Services
