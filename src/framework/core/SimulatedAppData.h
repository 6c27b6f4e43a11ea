#pragma once

#include "engine/Marks.h"

namespace Framework::Core {

/// Says of a sibling app whether tests should believe that it is there.
struct RECORD SimulatedAppData {
    int32_t gameId = 0;
    bool simulatedIsInstalled = false;
    bool simulatedInPublished = false;

    SimulatedAppData() = default;
    SimulatedAppData(int32_t id, bool installed, bool published)
        : gameId(id), simulatedIsInstalled(installed), simulatedInPublished(published) {}
};

}  // namespace Framework::Core
