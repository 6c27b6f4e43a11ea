#pragma once

#include <algorithm>
#include <functional>
#include <list>
#include <map>
#include <memory>

#include "app/ads/IAd.h"
#include "engine/core/World.h"

namespace Framework {

using AdList = std::vector<std::shared_ptr<IAd>>;

/// Starts the SDK of one network, and answers its advertisements in all formats.
class IInitializeAdSystem {
public:
    virtual ~IInitializeAdSystem() = default;
    virtual Task<AdList> InitializeAsync(CancellationToken token) = 0;
};

/// For installers that some devices do without.
class IValidateAdSystem {
public:
    virtual ~IValidateAdSystem() = default;
    virtual bool ShouldUse() const = 0;
};

/// Who can start which network.
struct AdSystemInitializer {
    std::string type;
    /// Settings from afar know the network by this name.
    std::string networkName;
    std::function<std::unique_ptr<IInitializeAdSystem>()> create;
};

/// Knows the advertisements of all networks, and which of them comes first. It ends with its world.
class AdSystem : public FrameSystem {
public:
    /// Initialized says that all networks were started. They may take long to be ready, or never be.
    enum class InitializeState {
        None = 0,
        Initialized = 1,
        NoActiveNetworks = 2,
        NoSdks = 3,
        Canceled = 4,
        Failed = 5
    };

    /// The networks that the app was built with, in the order of their start.
    static inline std::vector<AdSystemInitializer> initializers;

    static AdSystem& GetInstance() { return World::Get().GetSystem<AdSystem>(); }

    /// Which advertisements can be shown may have changed.
    Event<> RefreshState;
    /// For each network: its start has begun, and its advertisements are there.
    Event<> SubsystemAdded;

    /// Does nothing the second time.
    void Initialize(CancellationToken token = {});
    InitializeState GetInitState() const { return _initState; }

    /// Lower ones come first. It is 0 until somebody sets another one.
    int GetPriority(const IAd* ad) const;
    void SetPriority(IAd* ad, int value);
    void SetActive(IAd* ad, bool active);

    /// All of a format that pass the filter, by priority. They live as long as the world.
    template <class T>
    std::vector<T*> Get(const std::function<bool(const T&)>& filter = {}) const {
        std::vector<T*> found;
        for (const std::shared_ptr<IAd>& ad : _ads)
            if (T* wanted = dynamic_cast<T*>(ad.get()); wanted && (!filter || filter(*wanted))) found.push_back(wanted);
        std::ranges::stable_sort(found, {}, [this](const T* ad) { return GetPriority(ad); });
        return found;
    }
    /// The first one that can be shown now, or none.
    template <class T>
    T* TryGetLoaded() const {
        for (T* ad : Get<T>())
            if (ad->CanBeDisplayed()) return ad;
        return nullptr;
    }

    AdSystem() : FrameSystem({}) {}
    void Run(FramePhase) override {}

private:
    struct StartedNetwork {
        std::string name;
        std::unique_ptr<IInitializeAdSystem> installer;
    };

    void AddNetwork(const AdSystemInitializer& initializer);
    Task<> StartNetwork(StartedNetwork& network, CancellationToken token);

    InitializeState _initState = InitializeState::None;
    std::list<StartedNetwork> _networks;
    AdList _ads;
    std::map<const IAd*, int> _priorityData;
    std::vector<Subscription> _subscriptions;
};

}  // namespace Framework
