#include "rules/draggable/DraggableActionParticleSystemControl.h"

namespace Framework::Actions {

void DraggableActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    // Shows what it was like, without a word.
    const bool wasSubModule = std::exchange(control.subModule, true);
    if (isOn)
        Execute();
    else
        Revert();
    control.subModule = wasSubModule;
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
    const ParticleSystem* system = control.GetParticleSystem();
    if (IsEnabled() && (!system || system->GetGameObject().IsActiveInHierarchy())) control.Halt();
}

}  // namespace Framework::Actions
