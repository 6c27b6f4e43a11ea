/*
 * A list of KeyTag references, handed out as pointers that may be null.
 */
#pragma once

#include "framework/core/Tags.h"
#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderKeyTag final : public DataHolderBase<Ref<KeyTag>> {};

}  // namespace Framework::Actions
