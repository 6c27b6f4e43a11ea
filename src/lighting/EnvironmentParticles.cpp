#include "lighting/EnvironmentParticles.h"

#include "engine/math/Numbers.h"
#include "rooms/RoomManager.h"

namespace Framework::Core::FlatLight {

void EnvironmentParticles::OnCreate() { GetGameObject().GetComponentsInChildren(_systems); }

void EnvironmentParticles::Play() {
    _isOn = true;
    for (ParticleSystem* system : _systems) {
        if (system->IsEmitting()) continue;
        system->Play(ParticleChildren::Leave);
        // Flakes take long to reach the ground.
        system->RunAhead(system->startLifetime.max / system->simulationSpeed);
    }
}

void EnvironmentParticles::Stop() {
    _isOn = false;
    for (ParticleSystem* system : _systems) system->Stop(ParticleChildren::Leave);
}

void EnvironmentParticles::Clear() {
    _isOn = false;
    for (ParticleSystem* system : _systems) system->Clear(ParticleChildren::Leave);
}

void EnvironmentParticles::SetStrength(float share) {
    std::vector<GradientAlphaKey> keys = originalGradient.alphaKeys;
    for (const GradientAlphaKey& key : fadeOutGradient.alphaKeys)
        if (std::none_of(keys.begin(), keys.end(), [&](const auto& k) { return k.time == key.time; }))
            keys.push_back(key);
    for (GradientAlphaKey& key : keys)
        key.alpha = Lerp(fadeOutGradient.Evaluate(key.time).a, originalGradient.Evaluate(key.time).a, share);
    const Gradient faded(originalGradient.colorKeys, std::move(keys));
    for (ParticleSystem* system : _systems) system->colorOverLifetime = faded;
}

void EnvironmentParticles::SetLifetime(float seconds) {
    for (ParticleSystem* system : _systems) system->startLifetime = seconds;
}

void EnvironmentParticles::RecalculateXShapeScale() {
    const auto* rooms = FindManager<RoomManager>();
    const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    if (!room) return;
    for (ParticleSystem* system : _systems) system->shape.scale.x = room->RightLimit - room->LeftLimit;
}

}  // namespace Framework::Core::FlatLight
