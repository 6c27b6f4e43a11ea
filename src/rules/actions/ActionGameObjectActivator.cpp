#include "rules/actions/ActionGameObjectActivator.h"

namespace Framework::Actions {

void ActionGameObjectActivator::SetTargetActive(bool active) const {
    if (target) target->GetGameObject().SetActive(active);
}

void ActionGameObjectActivator::Execute() {
    if (!IsEnabled()) return;
    Tell(ExecuteStart, OnExecuteStart);
    SetTargetActive(false);
    SetOn(true);
    Tell(ExecuteEnd, OnExecuteEnd);
}

void ActionGameObjectActivator::Revert() {
    if (!IsEnabled()) return;
    Tell(RevertStart, OnRevertStart);
    SetTargetActive(true);
    SetOn(false);
    Tell(RevertEnd, OnRevertEnd);
}

void ActionGameObjectActivator::Toggle() {
    if (!IsEnabled()) return;
    Tell(ToggleStart, OnToggleStart);
    if (target) SetTargetActive(!target->GetGameObject().IsActiveSelf());
    Tell(ToggleEnd, OnToggleEnd);
}

}  // namespace Framework::Actions
