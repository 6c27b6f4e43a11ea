#pragma once

#include "engine/Marks.h"
#include "engine/core/Component.h"
#include "framework/core/Tags.h"

namespace Framework::Custom {

/// Writes a tag into what an object holds.
class KeyTagSwap : public Behaviour {
public:
    Ref<KeyTag> swapKeyTag, defaultKeyTag;

    /// In the first place of its last holder.
    WIRED void SwapKeyTag(Transform* transform);
    /// In each of its holders, where the default tag stands first.
    WIRED void SwapKeyTagByDefaultKeyTag(Transform* transform);
};

}  // namespace Framework::Custom
