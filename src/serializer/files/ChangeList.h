#pragma once

#include <string>
#include <vector>

#include "engine/Marks.h"

namespace Framework::Core {

/// What a save changes, written down before the first change is made, so that it can be finished after a kill.
struct RECORD ChangeList {
    struct RECORD Entry {
        std::string path;  // from the root
        /// Name of the new content beside this list. Empty: the file goes.
        std::string content;
    };
    std::vector<Entry> entries;
};

}  // namespace Framework::Core
