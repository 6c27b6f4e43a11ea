#pragma once

#include "engine/reflection/Value.h"
#include "framework/Namespaces.h"

namespace Framework::Actions {

/// Any value as a text: numbers and flags as everywhere, colours and vectors as "(1, 0.5)", objects by their names.
/// Empty for none.
std::string GetValueText(const Value& value);

}  // namespace Framework::Actions
