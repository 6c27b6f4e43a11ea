#include "rules/actions/ActionParticleSystemControl.h"

namespace Framework::Actions {

void ActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    control.ShowSilently([this] {
        control.Init(target.Get());
        if (executeOrRevertCalled) return;
        if (IsOn())
            Execute();
        else
            Revert();
    });
}

void ActionParticleSystemControl::Execute() {
    if (!IsEnabled()) return;
    executeOrRevertCalled = true;
    if (!control.IsReady()) return;
    control.Execute(target.Get(), property);
    SetOn(true);
    const ParticleSystem* system = control.GetParticleSystem();
    CallWhenThrough(!control.inversed && system && system->IsPlaying(), &ActionParticleSystemControl::Revert);
    if (system && !system->loop) SetOn(false);
}

void ActionParticleSystemControl::Revert() {
    if (!IsEnabled()) return;
    executeOrRevertCalled = true;
    if (!control.IsReady()) return;
    control.Revert(target.Get(), property);
    SetOn(false);
    const ParticleSystem* system = control.GetParticleSystem();
    CallWhenThrough(control.inversed && system && !system->IsPlaying(), &ActionParticleSystemControl::Execute);
}

void ActionParticleSystemControl::CallWhenThrough(bool isDue, void (ActionParticleSystemControl::*counterpart)()) {
    CancelCalls();
    const ParticleSystem* system = control.GetParticleSystem();
    if (isDue && system && !system->loop) CallLater(counterpart, system->duration);
}

void ActionParticleSystemControl::Halt() {
    if (IsEnabled() && control.IsReady()) control.Halt();
}

}  // namespace Framework::Actions
