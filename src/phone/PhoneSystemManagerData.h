#pragma once

#include "engine/core/DataAsset.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Custom {

/// What this app's phone offers, in the order of its buttons.
class PhoneSystemManagerData : public DataAsset {
public:
    std::vector<PhoneTaskInfo> tasks;
    /// Of the `ResourcesContainer` that lists what the tasks are made of.
    std::string container;
};

}  // namespace Framework::Custom
