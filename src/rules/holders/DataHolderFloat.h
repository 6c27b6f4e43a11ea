/*
 * A list of floats with just what DataHolderBase offers.
 */
#pragma once

#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderFloat final : public DataHolderBase<float> {};

}  // namespace Framework::Actions
