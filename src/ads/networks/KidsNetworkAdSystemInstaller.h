#pragma once

#include "app/ads/AdSystem.h"

namespace Framework::Custom {

/// Starts the kids' network. It is missed for as long as the SDK is not ready.
class KidsNetworkAdSystemInstaller : public IInitializeAdSystem {
public:
    Task<AdList> InitializeAsync(CancellationToken token) override;
};

}  // namespace Framework::Custom
