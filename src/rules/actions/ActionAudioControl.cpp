#include "rules/actions/ActionAudioControl.h"

namespace Framework::Actions {

void ActionAudioControl::OnStart() {
    control.debugGO = &GetGameObject();
    if (IsOn())
        Execute();
    else
        Revert();
}

void ActionAudioControl::Execute() {
    if (!IsEnabled()) return;
    SetOn(true);
    control.ExecuteToEnd(*this, target.Get(), [this] { SetOn(false); });
}

void ActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    SetOn(false);
    control.Revert(target.Get());
}

}  // namespace Framework::Actions
