/*
 * Lets a carried thing run a scale module when it is switched. The setters only store the two
 * values and start nothing themselves.
 */
#pragma once

#include "engine/Marks.h"
#include "engine/math/Vector.h"
#include "rules/draggable/DraggableTweenAction.h"

namespace Framework::Actions {

class DraggableActionTransformScale final : public DraggableTweenAction {
public:
    ActionModuleTransformScale scale;

    // One number serves both axes: 1.5 is stored as (1.5, 1.5).
    WIRED void SetExecuteValue(float value) { SetExecuteValue(Vector2(value, value)); }
    WIRED void SetExecuteValue(Vector2 value) { scale.scale = value; }
    WIRED void SetRevertValue(float value) { SetRevertValue(Vector2(value, value)); }
    WIRED void SetRevertValue(Vector2 value) { scale.origin = value; }

protected:
    ActionModule& GetModule() override { return scale; }
};

}  // namespace Framework::Actions
