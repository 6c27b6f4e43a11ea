#pragma once

#include "rules/draggable/DraggableActionBase.h"
#include "rules/modules/TweenActionParts.h"

namespace Framework::Actions {

/// Base of those that take their time.
class DraggableTweenAction : public TweenActionOf<DraggableActionBase> {
public:
    void Execute() override;
    void Revert() override;
};

}  // namespace Framework::Actions
