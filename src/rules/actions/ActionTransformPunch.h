#pragma once

#include "rules/actions/TweenAction.h"
#include "rules/modules/ActionModulePunch.h"

namespace Framework::Actions {

/// Pushes its target.
class ActionTransformPunch final : public TweenAction {
public:
    ActionModulePunch m_punch;

    using TweenAction::Revert;
    /// Comes back at this speed from now on.
    WIRED void Revert(float revertSpeed);

protected:
    ActionModule& GetModule() override { return m_punch; }
};

}  // namespace Framework::Actions
