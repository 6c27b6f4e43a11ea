#pragma once

#include "engine/Marks.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A small piece of behaviour that many gadgets share and that is no component of its own: its owner keeps it as a
/// field, calls it from its own handlers and, where it moves something, once a frame. It ends with its owner.
struct RECORD Module {};

}  // namespace Framework::Custom
