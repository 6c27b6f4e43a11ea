#pragma once

#include "rules/actions/ActionTransform.h"

namespace Framework::Custom {

/// Ends a movement, if there is any, for good: one that was only halted would begin again when the room is entered. Then
/// put its target where it belongs.
inline void BringBack(const Ref<Actions::ActionTransform>& action) {
    if (!action) return;
    action->Revert();
    action->Halt(false);
}

}  // namespace Framework::Custom
