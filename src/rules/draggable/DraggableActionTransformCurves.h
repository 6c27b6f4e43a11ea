#pragma once

#include "rules/draggable/DraggableTweenAction.h"
#include "rules/modules/ActionModuleTransformCurves.h"

namespace Framework::Actions {

/// Moves, turns and resizes itself along curves.
class DraggableActionTransformCurves final : public DraggableTweenAction {
public:
    ActionModuleTransformCurves curves;

protected:
    ActionModule& GetModule() override { return curves; }
};

}  // namespace Framework::Actions
