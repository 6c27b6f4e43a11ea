#pragma once

#include "engine/core/Ref.h"

namespace Framework::Actions {

/// Ends a movement, if there is any, for good: one that was only halted would begin again when the room is entered. Then
/// put its target where it belongs.
template <class Movement>
void BringBack(const Engine::Ref<Movement>& action) {
    if (!action) return;
    action->Revert();
    action->Halt(false);
}

}  // namespace Framework::Actions
