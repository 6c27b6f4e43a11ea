#pragma once

#include "engine/particles/ParticleSystem.h"
#include "rules/modules/ActionModule.h"

namespace Framework::ActionModules {

/// Finds the particle systems of its target.
class RECORD ActionModuleParticleSystem : public ActionModule {
public:
    /// The first active one on the target or below it, with all active ones below that.
    virtual void Init(Transform* target);
    virtual ParticleSystem* GetParticleSystem() { return _particleSystem.Get(); }

protected:
    Ref<ParticleSystem> _particleSystem;
    std::vector<Ref<ParticleSystem>> _particleSystems;
};

/// Starts the particles of its target after a delay, and stops them on the way back. With a duration it ends that long
/// after the call, whether or not the delay is over; without one it never does.
class RECORD ActionModuleParticleSystemControl : public ActionModuleParticleSystem {
public:
    /// Also the systems below.
    bool controlChildren = false;
    /// Stops on the way forward and starts on the way back.
    bool inversed = false;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    bool HasLoop() const { return _particleSystem && _particleSystem->loop; }
    /// Shows what it was like, without a word.
    template <class Show>
    void ShowSilently(const Show& show) {
        const bool wasSubModule = std::exchange(subModule, true);
        show();
        subModule = wasSubModule;
    }
    /// Whether its system is part of the scene, or none was found yet.
    bool IsReady() const { return !_particleSystem || _particleSystem->GetGameObject().IsActiveInHierarchy(); }
    /// Stops now. What was to come after a delay still comes.
    void Halt(bool finish = false) override;
    /// Removes the particles in the air.
    void Clear();

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleParticleSystemControl>().fullName; }

private:
    void Run(Transform& target, float delay, float duration, bool activate);
    void ApplyDirection();
    void StopSystems();
    template <class Act>
    void ForEachSystem(const Act& act);

    bool _activate = false;
    Tween _delay, _duration;
    Subscription _afterDelay;
};

}  // namespace Framework::ActionModules
