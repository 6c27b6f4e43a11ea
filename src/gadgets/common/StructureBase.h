#pragma once

#include "engine/core/Component.h"
#include "gadgets/common/StructureData.h"

namespace Framework::Custom {

/// Keeps such records with an object, and says which version of it they show.
class StructureBase : public Behaviour {
public:
    int32_t version = 0;
    Ref<StructureData> data;
};

}  // namespace Framework::Custom
