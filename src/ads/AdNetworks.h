#pragma once

#include "ads/AdNetworkInfo.h"

namespace Framework {
class AdSystem;
}

namespace Framework::Custom {

/// One table for all formats, for apps without settings from afar.
struct RECORD AdNetworks {
    std::vector<AdNetworkInfo> config;

    bool Initialized() const { return !config.empty(); }
    /// The network's first row, or none.
    const AdNetworkInfo* GetNetworkInfo(const std::string& networkName) const;
    /// Networks without a row that is switched on are switched off. Nothing is ever switched on.
    void ApplyTo(AdSystem& adSystem) const;
};

}  // namespace Framework::Custom
