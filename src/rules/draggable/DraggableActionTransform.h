/*
 * Gives the shared transform action the triggers of a carried thing.
 */
#pragma once

#include "rules/draggable/DraggableTweenAction.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

class DraggableActionTransform final : public TransformActionOf<DraggableTweenAction> {};

}  // namespace Framework::Actions
