/*
 * Carries out the actions of carried things: each `Execute` and `Revert` does nothing while
 * disabled, then sets `isOn`, then calls its event or module. Sounds also listen for their end, so
 * that `isOn` falls back without a `Revert`. The base class decides when these are called.
 */
#include "rules/draggable/DraggableActions.h"

namespace Framework::Actions {

void DraggableAction::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    Executed.Invoke();
}

void DraggableAction::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    Reverted.Invoke();
}

// Sounds -------------------------------------------------------------------------------------------------------------

void DraggableActionAudioControl::OnStart() {
    control.debugGO = &GetGameObject();
    // Without `updateOnStart` the module is left alone, whatever `isOn` says.
    if (!updateOnStart) return;
    if (isOn)
        Execute();
    else
        Revert();
}

void DraggableActionAudioControl::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    control.Execute(GetTarget());
    // Asked for only after the module has executed. Without a controller there is no end to wait
    // for, and `isOn` stays true until `Revert`.
    AudioController* controller = control.GetAudioController();
    if (!controller) return;
    // Removed before it is added, so that executing twice in a row doesn't leave two
    // subscriptions.
    controller->OnSoundEnd.RemoveOwner(this);
    controller->OnSoundEnd.Add(this, &DraggableActionAudioControl::SoundEnded);
}

void DraggableActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    control.Revert(GetTarget());
}

void DraggableActionAudioControl::SoundEnded(AudioController* controller) {
    if (control.loop) return;  // it only begins anew
    controller->OnSoundEnd.RemoveOwner(this);
    // Runs after unsubscribing, so one playing is ended once. With `isOn` false again, the next
    // tap of a tap toggle plays the sound anew.
    control.ExecuteEnd();
    isOn = false;
}

// Particles ----------------------------------------------------------------------------------------------------------

void DraggableActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    // Shows what it was like, without a word.
    const bool wasSubModule = std::exchange(control.subModule, true);
    if (isOn)
        Execute();
    else
        Revert();
    // Puts back the earlier value rather than false, since the module may have been a submodule
    // already.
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
    // Stopped only while the system's object is active in the hierarchy; if the module has no
    // system yet, the call is passed on all the same.
    if (IsEnabled() && (!system || system->GetGameObject().IsActiveInHierarchy())) control.Halt();
}

// Colours and movements ----------------------------------------------------------------------------------------------

void DraggableTweenAction::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    // The derived class picks the module; target and `property` are handed over on each call.
    GetModule().Execute(GetTarget(), property);
}

void DraggableTweenAction::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    GetModule().Revert(GetTarget(), property);
}

}  // namespace Framework::Actions
