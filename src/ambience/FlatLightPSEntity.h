#pragma once

#include <map>

#include "lighting/FlatLightMaterial.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

/// Lights the particles that gadgets make while the town plays: smoke is dark at night.
class FlatLightPSEntity : public FlatLightBase {
public:
    void Init(FlatLightController* controller) override;
    void OnLightChange(Color light) override;

    /// Clear for particles that it doesn't light.
    Color GetOriginalColor(const ParticleSystem& system) const;
    void SetOriginalColor(const ParticleSystem& system, Color color);

private:
    void PSCreated(ParticleSystemEntity* entity, ParticleSystem* system, const ParticleSystemEntity::Systems& systems);

    /// Of each entity below it, once that has made its particles.
    std::map<ParticleSystemEntity*, std::vector<MaterialTint>> _modules;
};

}  // namespace Framework::Custom
