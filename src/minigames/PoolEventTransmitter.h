#pragma once

#include "minigames/PoolTable.h"

namespace Framework::Custom {

/// Hands on to the table what the clips of its balls call.
class PoolEventTransmitter : public Behaviour {
public:
    Ref<PoolTable> mainScript;

    /// Any operation of the table's, a frame later.
    WIRED void CallMethod(const std::string& methodName) {
        if (mainScript) mainScript->CallLater(methodName, 0);
    }
    /// For the balls that follow...
    WIRED void SetSorting(int32_t sorting) { _currentSorting = sorting; }
    /// ...such as this one.
    WIRED void SetSortingBall(int32_t ballIndex) {
        if (mainScript) mainScript->SetSortingForBall(ballIndex, _currentSorting);
    }

private:
    int32_t _currentSorting = 0;
};

}  // namespace Framework::Custom
