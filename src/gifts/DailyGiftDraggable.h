#pragma once

#include "gifts/DailyGiftBase.h"

namespace Framework::Custom {

/// A thing that lies there for everybody to see, and is the child's own from its day on.
class DailyGiftDraggable : public DailyGiftBase {};

}  // namespace Framework::Custom
