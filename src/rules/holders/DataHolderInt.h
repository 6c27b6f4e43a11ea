#pragma once

#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderInt final : public DataHolderBase<int32_t> {
public:
    /// What becomes of a number that leaves its range.
    enum class ClampType {
        Clamp = 0,    // it stops at the end
        Loop = 1,     // it goes on at the other end
        PingPong = 2  // it turns round
    };

    /// Where the last `PingPong` was heading: 1 or -1.
    int32_t direction = 1;

    WIRED void IncrementValue(int32_t index, int32_t increment);
    /// The new number is told before it is brought back into its range.
    WIRED void IncrementAndClampValue(int32_t index, int32_t increment, int32_t clampMin, int32_t clampMax,
                                      ClampType clampType);
};

}  // namespace Framework::Actions
