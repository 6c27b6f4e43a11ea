/*
 * Runs the particle module with the target and `property`, and keeps `isOn` beside it. At the
 * start the current state is played back inside `ShowSilently`, without asking `updateOnStart`.
 * `Halt` leaves `isOn` as it is.
 */
#include "rules/draggable/DraggableActionParticleSystemControl.h"

namespace Framework::Actions {

void DraggableActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    control.ShowSilently([this] {
        if (isOn)
            Execute();
        else
            Revert();
    });
}

void DraggableActionParticleSystemControl::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    control.Execute(GetTarget(), property);
}

void DraggableActionParticleSystemControl::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    control.Revert(GetTarget(), property);
}

void DraggableActionParticleSystemControl::Halt() {
    if (IsEnabled() && control.IsReady()) control.Halt();
}

}  // namespace Framework::Actions
