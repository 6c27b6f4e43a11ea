#pragma once

#include "framework/core/Tags.h"
#include "gifts/DailyGiftBase.h"

namespace Framework::Custom {

/// A new look for things of its room. It stands at one of them.
class DailyGiftSkin : public DailyGiftBase {
public:
    Ref<SkinTag> skinTag;
};

}  // namespace Framework::Custom
