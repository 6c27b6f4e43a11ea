#pragma once

#include "app/ads/AdSystem.h"

namespace Framework::Custom {

/// Starts the mediation network. It is missed for the rest of the day where that takes longer than three minutes.
class MediationAdSystemInstaller : public IInitializeAdSystem {
public:
    static constexpr double kLongestStart = 180;

    Task<AdList> InitializeAsync(CancellationToken token) override;
};

}  // namespace Framework::Custom
