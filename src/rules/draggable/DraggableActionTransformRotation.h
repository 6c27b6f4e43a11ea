/*
 * Lets a carried thing run a rotation module when it is switched. The setters only store the two
 * values and start nothing themselves.
 */
#pragma once

#include "engine/Marks.h"
#include "rules/draggable/DraggableTweenAction.h"

namespace Framework::Actions {

class DraggableActionTransformRotation final : public DraggableTweenAction {
public:
    ActionModuleTransformRotation rotation;

    WIRED void SetExecuteValue(float degrees) { rotation.rotation = degrees; }
    WIRED void SetRevertValue(float degrees) { rotation.origin = degrees; }

protected:
    ActionModule& GetModule() override { return rotation; }
};

}  // namespace Framework::Actions
