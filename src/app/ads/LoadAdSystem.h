#pragma once

#include <optional>

#include "app/ads/IAd.h"
#include "engine/core/World.h"

namespace Framework {

/// Keeps one advertisement loaded. It tries again a minute after each failure, by the clock on the wall; games that
/// stand still don't hold it up.
class LoadAdSystem : public Behaviour {
public:
    static constexpr float RetryDelay = 60;

    /// Makes the one for this advertisement. It outlives scenes.
    static LoadAdSystem& Initialize(IAd& ad);
    /// All that wait for another try make it in the next frame; with a format, only those of that format.
    template <class T = IAd>
    static void ResetAdSystemsRetryTimerValues() {
        for (LoadAdSystem* loader : World::Get().scenes.FindAll<LoadAdSystem>())
            if (dynamic_cast<T*>(loader->_ad)) loader->_retry = RetryDelay;
    }

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void UpdateState();
    static Task<> Load(Ref<LoadAdSystem> self, CancellationToken token);

    IAd* _ad = nullptr;  // lives as long as the world
    float _retry = 0;    // seconds towards the next try
    std::optional<CancellationSource> _cancellationTokenSource;
    AnyTask _loadTask;
};

}  // namespace Framework
