#pragma once

#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderBool final : public DataHolderBase<Flag> {
public:
    WIRED bool CheckAnyTrue() { return CountTrue() > 0; }
    WIRED bool CheckAllTrue() { return CountTrue() == values.size(); }
    /// Whether no more than so many are true, whatever the name says.
    WIRED bool CheckAtLeastTrue(int32_t howMany) { return static_cast<int32_t>(CountTrue()) <= howMany; }
    /// All others become false.
    WIRED void SetOneRandomTrue();
    /// Turns one or all of them round. Nobody is told.
    WIRED void SwitchValue(int32_t index, bool all);

private:
    size_t CountTrue() const { return std::count(values.begin(), values.end(), true); }
};

}  // namespace Framework::Actions
