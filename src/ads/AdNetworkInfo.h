#pragma once

#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// When a network gets its turn, and whether it does.
struct RECORD AdNetworkInfo {
    /// Lower ones come first.
    int32_t priority = 0;
    /// As `AdNetworkNames` has it.
    std::string network;
    bool enabled = false;
};

/// The networks of one format. A network without a row comes first, and stays as its makers have switched it.
class ScriptableAdNetworks : public DataAsset {
public:
    std::vector<AdNetworkInfo> info;
};

}  // namespace Framework::Custom
