#pragma once

#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderString final : public DataHolderBase<std::string> {
public:
    using DataHolderBase::ValueExists;
    /// Whether one of them contains the text; capital letters don't matter, and `contains` neither.
    WIRED bool ValueExists(std::string value, bool contains);
};

}  // namespace Framework::Actions
