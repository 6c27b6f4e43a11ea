/*
 * An action without a module: `Execute` and `Revert` change `isOn` and pass the news on through
 * two events.
 */
#pragma once

#include "rules/draggable/DraggableActionBase.h"

namespace Framework::Actions {

/// Only tells others.
class DraggableAction final : public DraggableActionBase {
public:
    FrameworkEvent Executed, Reverted;

    void Execute() override;
    void Revert() override;
};

}  // namespace Framework::Actions
