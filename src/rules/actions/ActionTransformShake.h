/*
 * Hands a shake module to TweenAction, whose Execute and Revert reach it through GetModule.
 */
#pragma once

#include "rules/actions/TweenAction.h"
#include "rules/modules/ActionModulePunch.h"

namespace Framework::Actions {

/// Shakes its target.
class ActionTransformShake final : public TweenAction {
public:
    ActionModuleShake m_shake;

    using TweenAction::Revert;
    // Without the using line above, this overload would hide Revert().
    WIRED void Revert(float revertSpeed);

protected:
    ActionModule& GetModule() override { return m_shake; }
};

}  // namespace Framework::Actions
