#include "ambience/ParticleSystemEmissionLerp.h"

#include "engine/tween/TweenTrack.h"

namespace Framework::Custom {

void ParticleSystemEmissionLerp::OnStart() {
    if (!particleEntity || !inSaveHierarchy || !isOn) return;
    particleEntity->Play();
    Execute();
}

ParticleSystem* ParticleSystemEmissionLerp::FindParticles() const {
    return particleEntity ? particleEntity->GetComponentInChildren<ParticleSystem>() : nullptr;
}

void ParticleSystemEmissionLerp::Execute() {
    ParticleSystem* particles = FindParticles();
    if (!particles) return;
    fromValue = particles->rateOverTime.max;
    isOn = true;
    _change.Kill();
    _change = TweenNumber(*particles, fromValue, endValue, duration, [](ParticleSystem& system, float rate) {
                  system.rateOverTime = rate;
              }).OnComplete(this, &ParticleSystemEmissionLerp::TweenCompleted);
}

void ParticleSystemEmissionLerp::TweenCompleted() {
    isOn = false;
    onComplete.Invoke();
    if (revertOnComplete) Revert();
}

void ParticleSystemEmissionLerp::Revert() {
    ParticleSystem* particles = FindParticles();
    if (!particles) return;
    if (stopEntityOnRevert) particleEntity->Stop();
    particles->rateOverTime = defaultValue;
}

}  // namespace Framework::Custom
