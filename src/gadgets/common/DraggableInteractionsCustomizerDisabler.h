#pragma once

#include "engine/core/Component.h"

namespace Framework::Custom {

/// Keeps tools from working where it is.
class DraggableInteractionsCustomizerDisabler : public Behaviour {};

}  // namespace Framework::Custom
