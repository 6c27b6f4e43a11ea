#pragma once

#include "engine/particles/ParticleSystem.h"
#include "framework/Namespaces.h"

namespace Framework::Core::FlatLight {

/// Rain or snow over a part of a room: all its particle systems play, stop and fade together.
class EnvironmentParticles : public Behaviour {
public:
    /// The colours of a drop's life, when it is seen and when it has faded away.
    Gradient originalGradient, fadeOutGradient;

    void Play();
    void Stop();
    void Clear();
    bool IsOn() const { return _isOn; }
    /// 0 is gone, 1 is all there.
    void SetStrength(float share);
    void SetLifetime(float seconds);
    /// For one that hangs over the middle of a room alone: it falls on the whole width.
    WIRED void RecalculateXShapeScale();

    void OnCreate() override;

private:
    std::vector<ParticleSystem*> _systems;  // they live on this object and below it
    bool _isOn = false;
};

}  // namespace Framework::Core::FlatLight
