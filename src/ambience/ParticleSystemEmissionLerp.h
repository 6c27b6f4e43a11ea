#pragma once

#include "engine/tween/Tween.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

/// Lets the particles of an effect become more, or fewer, little by little. A change that is under way when the room is
/// left begins anew at the next visit.
class ParticleSystemEmissionLerp : public Behaviour {
public:
    Ref<ParticleSystemEntity> particleEntity;
    /// Particles a second: what `Revert` puts back, and what the change leads to.
    float defaultValue = 200, endValue = 0;
    /// Seconds of the change.
    float duration = 2;
    /// It is saved with the room.
    bool inSaveHierarchy = false;
    bool revertOnComplete = true;
    /// `Revert` ends the effect too.
    bool stopEntityOnRevert = true;
    FrameworkEvent onComplete;
    /// Particles a second when the change began.
    float fromValue = 0;
    /// A change is under way.
    bool isOn = false;

    WIRED void Execute();
    WIRED void Revert();

    void OnStart() override;

private:
    ParticleSystem* FindParticles() const;
    void TweenCompleted();

    Tween _change;
};

}  // namespace Framework::Custom
