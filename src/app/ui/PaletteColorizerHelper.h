#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"

namespace Framework::UI {

/// How much each colour of a palette counts.
class PaletteColorizerHelper : public Behaviour {
public:
    struct RECORD Index {
        float percent = 0;
    };
    std::vector<Index> indexes;
};

}  // namespace Framework::UI
