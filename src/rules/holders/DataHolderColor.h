#pragma once

#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderColor final : public DataHolderBase<Color> {
public:
    /// Colours are the same when they are to two decimals.
    bool ValueExists(Color value) override;
};

}  // namespace Framework::Actions
