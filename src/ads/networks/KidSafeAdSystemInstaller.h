#pragma once

#include "app/ads/AdSystem.h"

namespace Framework::Custom {

/// Starts the kid-safe network. Old systems do without it.
class KidSafeAdSystemInstaller : public IInitializeAdSystem, public IValidateAdSystem {
public:
    /// Android 8.
    static constexpr int kOldestApiLevel = 26;

    bool ShouldUse() const override;
    Task<AdList> InitializeAsync(CancellationToken token) override;
};

}  // namespace Framework::Custom
