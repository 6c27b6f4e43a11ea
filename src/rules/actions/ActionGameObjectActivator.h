#pragma once

#include "rules/actions/SwitchAction.h"

namespace Framework::Actions {

/// HIDES its target when it is switched on, and shows it when it is switched off.
class ActionGameObjectActivator final : public SwitchAction {
public:
    void Execute() override;
    void Revert() override;
    /// The other way from what is seen; the switch stays as it is.
    void Toggle() override;

private:
    void SetTargetActive(bool active) const;
};

}  // namespace Framework::Actions
