/*
 * Lets a carried thing run a position module when it is switched. The setters only store where
 * `Execute` and `Revert` should lead, and start nothing themselves.
 */
#pragma once

#include "engine/Marks.h"
#include "engine/math/Vector.h"
#include "rules/draggable/DraggableTweenAction.h"

namespace Framework::Actions {

class DraggableActionTransformPosition final : public DraggableTweenAction {
public:
    ActionModuleTransformPosition position;

    WIRED void SetExecuteValue(Vector2 value) { position.offset = value; }
    WIRED void SetRevertValue(Vector2 value) { position.origin = value; }

protected:
    ActionModule& GetModule() override { return position; }
};

}  // namespace Framework::Actions
