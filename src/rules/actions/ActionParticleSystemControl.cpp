#include "rules/actions/ActionParticleSystemControl.h"

namespace Framework::Actions {

void ActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    // Shows what it was like, without a word.
    const bool wasSubModule = std::exchange(control.subModule, true);
    control.Init(target.Get());
    if (!executeOrRevertCalled) {
        if (IsOn())
            Execute();
        else
            Revert();
    }
    control.subModule = wasSubModule;
}

bool ActionParticleSystemControl::IsSystemReady() {
    const ParticleSystem* system = control.GetParticleSystem();
    return !system || system->GetGameObject().IsActiveInHierarchy();
}

void ActionParticleSystemControl::Execute() {
    if (!IsEnabled()) return;
    executeOrRevertCalled = true;
    if (!IsSystemReady()) return;
    control.Execute(target.Get(), property);
    SetOn(true);
    const ParticleSystem* system = control.GetParticleSystem();
    CallWhenThrough(!control.inversed && system && system->IsPlaying(), &ActionParticleSystemControl::CallRevert);
    if (system && !system->loop) SetOn(false);
}

void ActionParticleSystemControl::Revert() {
    if (!IsEnabled()) return;
    executeOrRevertCalled = true;
    if (!IsSystemReady()) return;
    control.Revert(target.Get(), property);
    SetOn(false);
    const ParticleSystem* system = control.GetParticleSystem();
    CallWhenThrough(control.inversed && system && !system->IsPlaying(), &ActionParticleSystemControl::CallExecute);
}

void ActionParticleSystemControl::CallWhenThrough(bool isDue, void (ActionParticleSystemControl::*counterpart)()) {
    CancelCalls();
    const ParticleSystem* system = control.GetParticleSystem();
    if (isDue && system && !system->loop) CallLater(counterpart, system->duration);
}

void ActionParticleSystemControl::Halt() {
    if (IsEnabled() && IsSystemReady()) control.Halt();
}

}  // namespace Framework::Actions
