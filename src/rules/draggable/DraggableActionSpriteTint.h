/*
 * Gives the shared sprite tint action the triggers of a carried thing.
 */
#pragma once

#include "rules/draggable/DraggableTweenAction.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

class DraggableActionSpriteTint final : public SpriteTintActionOf<DraggableTweenAction> {};

}  // namespace Framework::Actions
