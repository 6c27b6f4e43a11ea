#pragma once

#include "gifts/DailyGiftBase.h"
#include "touch/IKeepThings.h"

namespace Framework::Custom {

/// A thing to carry about. As long as its collider is off it waits for its day.
class DailyGiftDraggable : public DailyGiftBase, public IKeepThings {
public:
    bool IsKeeping(const Draggable& thing) const override;
};

}  // namespace Framework::Custom
