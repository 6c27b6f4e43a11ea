/*
 * Tints particles that are made at run time according to the light. `Init` finds the particle
 * entities below this object and listens to each; `PSCreated` records the tints of what they make,
 * and `OnLightChange` colours those.
 */
#include "ambience/FlatLightPSEntity.h"

namespace Framework::Custom {

void FlatLightPSEntity::Init(FlatLightController* controller) {
    FlatLightPrimitive::Init(controller);
    // A repeated `Init` would subscribe to the same entities again.
    if (!_modules.empty()) return;
    std::vector<ParticleSystemEntity*> entities;
    GetGameObject().GetComponentsInChildren(entities, Include::Inactive);
    for (ParticleSystemEntity* entity : entities) {
        _modules[entity];
        entity->onCreated.Add(this, &FlatLightPSEntity::PSCreated);
        // It may have been quicker.
        if (!entity->customParticleSytems.empty()) PSCreated(entity, nullptr, entity->customParticleSytems);
    }
}

void FlatLightPSEntity::PSCreated(ParticleSystemEntity* entity, ParticleSystem*,
                                  const ParticleSystemEntity::Systems& systems) {
    auto& tints = _modules[entity];
    // An entity that makes its particles anew replaces the earlier ones, whose tints are dropped.
    tints.clear();
    for (const auto& system : Live(systems)) tints.emplace_back(*system);
    if (IsActiveAndEnabled()) Refresh();
}

void FlatLightPSEntity::OnLightChange(Color light) {
    OnBeforeLightChange();
    BeforeLightChange.Invoke();
    const Color total = AddSources(light, receiveSources);
    // Always reckoned from the original colour, so that one change of light doesn't darken the
    // result of the last. Particles that are gone are passed over.
    for (const auto& [entity, tints] : _modules)
        for (const MaterialTint& tint : tints)
            if (tint.renderer) tint.Show(Light(tint.original, total));
    OnAfterLightChange();
    AfterLightChange.Invoke();
}

Color FlatLightPSEntity::GetOriginalColor(const ParticleSystem& system) const {
    for (const auto& [entity, tints] : _modules)
        for (const MaterialTint& tint : tints)
            if (tint.renderer == &system) return tint.original;
    return Color::clear;
}

void FlatLightPSEntity::SetOriginalColor(const ParticleSystem& system, Color color) {
    for (auto& [entity, tints] : _modules)
        for (MaterialTint& tint : tints)
            if (tint.renderer == &system) tint.original = color;
    // The new colour is only stored above; this brings it to the screen under the present light.
    Refresh();
}

}  // namespace Framework::Custom
