/*
 * Starts and stops particle systems with two timers that begin together: the delay leads to
 * `ApplyDirection`, the duration to `ExecuteEnd` or `RevertEnd`. The systems are looked up at
 * first need and then kept, and each new run kills the timers of the one before.
 */
#include "rules/modules/ActionModuleParticleSystemControl.h"

#include "engine/tween/TweenTrack.h"

namespace Framework::ActionModules {

void ActionModuleParticleSystem::Init(Transform* target) {
    _particleSystem = target ? target->GetComponentInChildren<ParticleSystem>() : nullptr;
    // Emptied first, so a target without particles leaves nothing of the last one.
    _particleSystems.clear();
    if (!_particleSystem) return;
    for (ParticleSystem* system : _particleSystem->GetGameObject().GetComponentsInChildren<ParticleSystem>())
        _particleSystems.push_back(system);
}

void ActionModuleParticleSystemControl::Execute(Transform* target, const ActionBasicProperty& property) {
    // Once a system is found, another target doesn't change it while it lives.
    if (!GetParticleSystem()) Init(target);
    if (!GetParticleSystem()) return;
    _delay.Kill();
    _duration.Kill();
    ActionModule::Execute(target, property);
    Run(GetParticleSystem()->GetTransform(), property.inDelay, property.duration, true);
}

void ActionModuleParticleSystemControl::Revert(Transform* target, const ActionBasicProperty& property) {
    // The base falls back on the last target too, but only after this search.
    if (!GetParticleSystem()) Init(target ? target : lastTarget.Get());
    if (!GetParticleSystem()) return;
    _delay.Kill();
    _duration.Kill();
    ActionModule::Revert(target, property);
    Run(GetParticleSystem()->GetTransform(), property.outDelay, property.duration, false);
}

// With a delay of 1 and a duration of 0.5 the end is told at 0.5, and the particles follow at 1.
void ActionModuleParticleSystemControl::Run(Transform& target, float delay, float duration, bool activate) {
    _activate = activate;
    // Whoever halts the target's movements doesn't mean these two: they count on its object.
    _delay = TweenTime(target.GetGameObject(), delay);
    _afterDelay = _delay.Completed().Add([this] { ApplyDirection(); });
    // Without an end the module stays on its way, so a room's save counts it as moving.
    if (duration <= 0) return;
    _duration = TweenTime(target.GetGameObject(), duration);
    using Self = ActionModuleParticleSystemControl;
    // This makes the duration the tween that `FinishRevert` completes.
    WhenComplete(_duration, activate ? &Self::ExecuteEnd : &Self::RevertEnd);
}

template <class Act>
void ActionModuleParticleSystemControl::ForEachSystem(const Act& act) {
    const auto children = controlChildren ? ParticleChildren::Include : ParticleChildren::Leave;
    if (_particleSystem) act(*_particleSystem, children);
    if (!controlChildren) return;
    for (const Ref<ParticleSystem>& system : Live(_particleSystems)) act(*system, children);
}

void ActionModuleParticleSystemControl::ApplyDirection() {
    // Equal means stop: forward when inversed, or back when not. `inversed` is read after the
    // delay, so a change during the wait still counts.
    if (_activate == inversed) return StopSystems();
    ForEachSystem([](ParticleSystem& system, ParticleChildren children) { system.Play(children); });
}

void ActionModuleParticleSystemControl::StopSystems() {
    ForEachSystem([](ParticleSystem& system, ParticleChildren children) { system.Stop(children); });
}

// The duration runs on as well, so the end can still be told after the halt.
void ActionModuleParticleSystemControl::Halt(bool) {
    StopSystems();
    DispatchHaltEvent();
}

void ActionModuleParticleSystemControl::Clear() {
    // Clears the first system without going through the list.
    if (_particleSystem) _particleSystem->Clear();
}

}  // namespace Framework::ActionModules
