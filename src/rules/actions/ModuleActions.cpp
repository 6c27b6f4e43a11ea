/*
 * Passes on and off commands to the action modules that do the work, and keeps the switch in step
 * with them. Execute and Revert do nothing while disabled, whereas the SetValue functions still
 * change the curves. Sounds and one-shot particles finish by themselves, so the sound action
 * listens for the end and the particle action schedules the opposite command. Those with an
 * OnStart replay the switch state there, the object swap only if `updateOnStart` is set.
 */
#include "rules/actions/ModuleActions.h"

#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Actions {

void TweenAction::Execute() {
    if (!IsEnabled()) return;
    // The derived class supplies the module through GetModule, so this one body serves different
    // kinds of movement.
    GetModule().Execute(target.Get(), property);
    SetOn(true);
}

void TweenAction::Revert() {
    if (!IsEnabled()) return;
    GetModule().Revert(target.Get(), property);
    SetOn(false);
}

// Curves, punches and shakes -----------------------------------------------------------------------------------------

ActionModuleTransformCurves::Module* ActionTransformCurves::GetModule(AnimationType type) {
    for (auto& module : curves.modules)
        if (module.type == type) return &module;
    return nullptr;
}

void ActionTransformCurves::SetValue(AnimationType type, Vector2 value) {
    if (auto* module = GetModule(type)) module->value = value;
}

void ActionTransformCurves::SetValue(AnimationType type, float value) {
    // A single number goes to x; y stays as it was.
    if (auto* module = GetModule(type)) module->value.x = value;
}

void ActionTransformCurves::SetValueForModule(int32_t index, Vector2 value) {
    if (index < 0) return;
    // With 3 channels, 2 is the last valid index; 3 gives the warning, and a negative one is
    // ignored silently.
    if (index >= static_cast<int32_t>(curves.modules.size()))
        return Debug::LogWarning(
            GetType().name + " You're trying to set a value to a module with an index higher than max on ", this);
    curves.modules[index].value = value;
}

void ActionTransformPunch::Revert(float revertSpeed) {
    if (!IsEnabled()) return;
    // Kept in the module, so later reverts without a speed use it too.
    m_punch.revertSpeed = revertSpeed;
    Revert();
}

void ActionTransformShake::Revert(float revertSpeed) {
    if (!IsEnabled()) return;
    m_shake.revertSpeed = revertSpeed;
    Revert();
}

// Sounds -------------------------------------------------------------------------------------------------------------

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
    control.Execute(target.Get());
    AudioController* controller = control.GetAudioController();
    if (!controller) return;
    // Removed before it is added, so that repeated Execute calls leave a single listener.
    controller->OnSoundEnd.RemoveOwner(this);
    controller->OnSoundEnd.Add(this, &ActionAudioControl::SoundEnded);
}

void ActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    SetOn(false);
    control.Revert(target.Get());
}

void ActionAudioControl::SoundEnded(AudioController* controller) {
    if (control.loop) return;  // it only begins anew
    controller->OnSoundEnd.RemoveOwner(this);
    control.ExecuteEnd();
    // The switch goes off without a Revert, as the sound is already over.
    SetOn(false);
}

// Particles ----------------------------------------------------------------------------------------------------------

void ActionParticleSystemControl::OnStart() {
    control.debugGO = &GetGameObject();
    // Shows what it was like, without a word.
    const bool wasSubModule = std::exchange(control.subModule, true);
    control.Init(target.Get());
    // A command given before the start wins over the switch state, even one that was dropped
    // because the system was inactive.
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
    // Without a system the command still goes on to the control.
    return !system || system->GetGameObject().IsActiveInHierarchy();
}

void ActionParticleSystemControl::Execute() {
    if (!IsEnabled()) return;
    executeOrRevertCalled = true;
    if (!IsSystemReady()) return;
    control.Execute(target.Get(), property);
    SetOn(true);
    const ParticleSystem* system = control.GetParticleSystem();
    // A one-shot system with a duration of 2 gets its Revert 2 seconds from now.
    CallWhenThrough(!control.inversed && system && system->IsPlaying(), &ActionParticleSystemControl::CallRevert);
    // A system that doesn't loop counts as off at once, not when its last particle is gone.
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
    // Drops the call that an earlier command left pending, which would otherwise undo the new one
    // later.
    CancelCalls();
    const ParticleSystem* system = control.GetParticleSystem();
    if (isDue && system && !system->loop) CallLater(counterpart, system->duration);
}

void ActionParticleSystemControl::Halt() {
    if (IsEnabled() && IsSystemReady()) control.Halt();
}

// Objects ------------------------------------------------------------------------------------------------------------

void RefitDraggable(const Component& component) {
    // Searched on the component's own object, not on the target of an action.
    if (auto* draggable = component.GetComponent<Draggable>())
        draggable->CalculateColliders(true, true);
    else
        Debug::LogWarning(component.GetType().fullName + " no draggable found to update colliders on: " +
                              component.GetName() + " (" + component.GetType().fullName + ")",
                          &component);
}

void ActionGameObjectSwap::OnStart() {
    if (!updateOnStart) return;
    if (IsOn())
        Execute();
    else
        Revert();
}

void ActionGameObjectSwap::Execute() {
    if (!IsEnabled()) return;
    actionModule.Execute();
    SetOn(true);
    // After the swap, because the colliders are fitted to what is shown then.
    RefitColliders();
}

void ActionGameObjectSwap::Revert() {
    if (!IsEnabled()) return;
    actionModule.Revert();
    SetOn(false);
    RefitColliders();
}

void ActionGameObjectSwap::Toggle() {
    if (!IsEnabled()) return;
    actionModule.Toggle();
    RefitColliders();
}

void ActionGameObjectSwap::RefitColliders() {
    if (updateColliders) RefitDraggable(*this);
}

}  // namespace Framework::Actions
