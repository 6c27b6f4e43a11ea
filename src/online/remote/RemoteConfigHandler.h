#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "online/remote/RemoteConfig.h"

namespace Services {

/// Fetches the settings from afar, once the platform's services are up, and hands each entry its value.
class RemoteConfigHandler : public Behaviour {
public:
    Ref<RemoteConfigEntries> _remoteConfigEntries;
    /// Otherwise somebody has to call `FetchData`.
    bool _autoFetchData = false;

    /// Every entry has its new value.
    Event<> OnDataSet;
    /// That has happened at least once.
    UNSAVED bool HasValidRemoteData = false;

    /// The one that started last and is still there, or none.
    static RemoteConfigHandler* GetInstance() { return _instance.Get(); }
    /// Counts from the next fetch on.
    void SetRemoteConfigEntries(RemoteConfigEntries* entries) { _remoteConfigEntries = entries; }
    void FetchData();

    void OnStart() override;
    void OnDestroy() override;

private:
    Routine FetchWhenReady();
    static Task<> Fetch(Ref<RemoteConfigHandler> self);
    void UpdateLocalValues();

    static inline Ref<RemoteConfigHandler> _instance;
    Ref<RemoteConfigHandler> _earlier;  // gets the place back
};

}  // namespace Services
