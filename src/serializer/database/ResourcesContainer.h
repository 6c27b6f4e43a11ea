#pragma once

#include <vector>

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"

namespace FastSerializer {

/// One asset of a room, under a number that stays the same in every build and every app.
struct RECORD ContainerEntry {
    Ref<Object> Asset;
    int32_t Hash = 0;  // never 0
};

/// Everything that the saved objects of a room may refer to. What is not listed reads as none when the room comes back.
class ResourcesContainer : public DataAsset {
public:
    std::vector<ContainerEntry> Entries;
};

}  // namespace FastSerializer
