#pragma once

#include <string>
#include <vector>

#include "engine/core/DataAsset.h"
#include "engine/math/Quaternion.h"

namespace Framework::Custom {

/// What an object and all below it once were like: a record for each of them.
class StructureData : public DataAsset {
public:
    struct RECORD ComponentModule {
        /// Its class, and its settings as JSON.
        std::string type, json;
    };
    struct RECORD Module {
        std::string name;
        /// The parent's name, and its place among that one's children.
        std::string parent;
        int32_t sibling = 0;
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
        bool active = false;
        int32_t layer = 0;
        std::string tag;
        std::vector<ComponentModule> comps;
    };

    /// The object itself is one of the records, not only what is below it.
    bool includeRoot = false;
    std::vector<Module> modules;
};

}  // namespace Framework::Custom
