/*
 * Finds or makes a particle system, gives a made one the settings stored here, and passes on
 * orders to play, stop, clear and recolour. Most calls go through `GetGeneratedParticleSystem`,
 * which makes the system if none is found. The main system is handled directly and the others
 * below it through `ForEachOtherSystem`, which uses a list loaded on demand. A flag tells made
 * systems from found ones, as speed and colours by index change only with the former. If asked to,
 * a routine begun by `Play` watches for the end and then destroys the object.
 */
#include "parts/ParticleSystemEntity.h"

#include "engine/core/Copy.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

static ParticleRange RangeOf(Vector2 range) { return {range.x, range.y}; }

// Colours less than about 0.00001 apart count as one, so the system gets a single colour instead
// of a range.
static ParticleColorRange ColorsOf(Color start, Color end) {
    const Color d = end - start;
    return d.r * d.r + d.g * d.g + d.b * d.b + d.a * d.a < 1e-10f ? ParticleColorRange(start)
                                                                  : ParticleColorRange(start, end);
}

// Finding and making the system ---------------------------------------------------------------------------------------

void ParticleSystemEntity::OnCreate() {
    if (!autoCreate) return;
    // A system below goes before one that was assigned. `FindSystem` does it the other way round
    // and keeps the assigned one.
    if (auto* below = GetComponentInChildren<ParticleSystem>()) customParticleSystem = below;
    GetGeneratedParticleSystem();
}

// Looks without making anything, so the result can be null. It also sets the flag for made
// systems, which are known by not being saved.
ParticleSystem* ParticleSystemEntity::FindSystem() {
    if (!customParticleSystem) customParticleSystem = GetComponentInChildren<ParticleSystem>();
    // A copy of this object brings the system that the original has made.
    if (customParticleSystem && !customParticleSystem->GetGameObject().IsSaved()) _particleCreatedFromTemplate = true;
    return customParticleSystem.Get();
}

ParticleSystem& ParticleSystemEntity::GetGeneratedParticleSystem() {
    if (!FindSystem()) CreateParticleFromTemplate();
    return *customParticleSystem;
}

// Makes a new system even if there is one already; callers that want to reuse one go through
// `GetGeneratedParticleSystem`. A given `from` goes before the stored template.
void ParticleSystemEntity::CreateParticleFromTemplate(const ParticleSystem* from) {
    _particleCreatedFromTemplate = true;
    if (!from) from = particleTemplate.Get();
    ParticleSystem* system;
    if (from) {
        system = &Copy(*from, GetTransform());
        system->SetName(from->GetName() + " (Entity Clone)");
    } else {
        system = &GameObject::Create("ParticleSystem", &GetTransform()).AddComponent<ParticleSystem>();
    }
    // Must be set before the helpers below run. They ask for the system again, and would find none
    // and make another.
    customParticleSystem = system;
    // The system is not saved with the room, as it can be made again from the settings.
    system->GetGameObject().hideFlags = HideFlags::DontSave;
    Transform& place = system->GetTransform();
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(Vector3::one);
    // Particles that the template has already thrown, with its own values, must not remain.
    system->StopAndClear();

    system->startLifetime = RangeOf(lifetime);
    system->startSpeed = RangeOf(speed);
    system->startSize = RangeOf(size);
    system->gravityModifier = RangeOf(gravity);
    system->simulationSpace = space;
    system->simulationSpeed = simulationSpeed;
    if (material) system->SetSharedMaterial(material);
    if (recursiveColors)
        ChangeColorRecursive(startColor, endColor);
    else
        ChangeColor(startColor, endColor);
    // After the material is set, since the picture belongs to the material and would be lost with
    // a later change.
    if (image) system->GetMaterial().SetMainTexture(image);
    SetEmissionAndShapeModules();
    SetParticleMainModuleAndRendererProperties();
    // Forced, as the list may still be that of an earlier system, and the listeners below are
    // handed it.
    LoadSubParticleSystems(true);
    onCreated(this, system, customParticleSytems);
    Created.Invoke();
    // Last, so that listeners can still change the system before it plays.
    if (autoPlay) Play();
}

void ParticleSystemEntity::SetEmissionAndShapeModules() {
    ParticleSystem& system = GetGeneratedParticleSystem();
    system.rateOverTime = RangeOf(rate);
    system.shape.type = shape;
    system.shape.radius = shapeRadius;
    system.shape.radiusThickness = shapeRadiusThickness;
    system.shape.donutRadius = shapeRadiusDonut;
    system.shape.arc = shapeArc;
    system.shape.angle = shapeAngle;
}

void ParticleSystemEntity::SetParticleMainModuleAndRendererProperties() {
    ParticleSystem& system = GetGeneratedParticleSystem();
    system.playOnStart = autoPlay;
    system.duration = duration;
    system.loop = loop;
    system.scalingMode = scaleMode;
    system.stopAction = stopAction;
    system.SetRenderMode(renderMode);
    system.SetCameraVelocityScale(cameraVelocityScale);
    system.SetVelocityScale(velocityScale);
    system.SetLengthScale(lengthScale);
}

// A filled list is kept as it is, so systems added or removed later are missed unless `force` is
// set.
void ParticleSystemEntity::LoadSubParticleSystems(bool force) {
    if (!customParticleSytems.empty() && !force) return;
    customParticleSytems.clear();
    if (!customParticleSystem) return;
    for (ParticleSystem* system : customParticleSystem->GetGameObject().GetComponentsInChildren<ParticleSystem>())
        customParticleSytems.push_back(system);
}

// Leaves out the main system, which the callers have dealt with themselves before.
template <class Act>
void ParticleSystemEntity::ForEachOtherSystem(const Act& act) {
    LoadSubParticleSystems();
    // Goes through a copy, so that the list may change while `act` runs.
    for (const Ref<ParticleSystem>& system : Live(Systems(customParticleSytems)))
        if (system != customParticleSystem) act(*system);
}

/// What the template's pictures look like is kept with the room, in case the template changes.
void ParticleSystemEntity::OnBeforeSerialize() {
    const ParticleSystem* from = particleTemplate.Get();
    if (!from) return;
    if (static_cast<int>(renderMode) == ParticleSystem::kUnsetMode) renderMode = from->GetRenderMode();
    // Replaces a value only while it still holds the unset mark, so one chosen here stays. The
    // exact comparison works because the mark is stored and not calculated.
    const auto fill = [](float& value, float templateValue) {
        if (value == ParticleSystem::kUnset) value = templateValue;
    };
    fill(cameraVelocityScale, from->GetCameraVelocityScale());
    fill(velocityScale, from->GetVelocityScale());
    fill(lengthScale, from->GetLengthScale());
}

// Playing -------------------------------------------------------------------------------------------------------------

void ParticleSystemEntity::Play() {
    if (!IsEnabled()) return;
    const auto children = _playChildrenParticles ? ParticleChildren::Include : ParticleChildren::Leave;
    GetGeneratedParticleSystem().Play(children);
    ForEachOtherSystem([=](ParticleSystem& system) { system.Play(children); });
    // A second `Play` does not start a second watch, which would end the object and send the
    // events twice.
    if (destroyEntityOnEnd && GetGameObject().IsActiveInHierarchy() && !_liveCheck.IsRunning())
        _liveCheck = StartRoutine(WaitForEnd());
}

void ParticleSystemEntity::Stop() {
    if (!IsEnabled()) return;
    const auto children = _playChildrenParticles ? ParticleChildren::Include : ParticleChildren::Leave;
    GetGeneratedParticleSystem().Stop(children);
    ForEachOtherSystem([=](ParticleSystem& system) { system.Stop(children); });
    // Ends the watch too, so a stopped entity does not destroy itself until it is played again.
    StopRoutine(_liveCheck);
}

void ParticleSystemEntity::Clear() {
    if (!IsEnabled()) return;
    const auto children = _playChildrenParticles ? ParticleChildren::Include : ParticleChildren::Leave;
    GetGeneratedParticleSystem().Clear(children);
    ForEachOtherSystem([=](ParticleSystem& system) { system.Clear(children); });
}

void ParticleSystemEntity::StopAndClear() {
    // In this order, as a system still running would throw new particles after the clearing.
    Stop();
    Clear();
}

// Looks once a frame. The end has come when the system is gone, or when it has the stop action
// `Destroy` and no particles live. With another stop action it waits until the system is gone.
// Switching `destroyEntityOnEnd` off ends the watch without destroying anything.
Routine ParticleSystemEntity::WaitForEnd() {
    while (destroyEntityOnEnd) {
        const ParticleSystem* system = customParticleSystem.Get();
        if (!system || (system->stopAction == ParticleStopAction::Destroy && !system->IsAlive())) {
            // The object has to outlast this call, as the events sent next still use it.
            Destroy(&GetGameObject());
            DispatchDestroyedEvent();
            co_return;
        }
        co_await NextFrame{};
    }
}

void ParticleSystemEntity::DispatchDestroyedEvent() {
    // The system passed on can be null, since its disappearance is one of the reasons to end.
    onDestroyed(this, customParticleSystem.Get(), customParticleSytems);
    Destroyed.Invoke();
}

// Colours and speed ---------------------------------------------------------------------------------------------------

void ParticleSystemEntity::ChangeColor(Color start, Color end) {
    if (!IsEnabled()) return;
    // Stored before the system is looked for: if there is none yet, it gets these colours when it
    // is made.
    startColor = start;
    endColor = end;
    if (ParticleSystem* system = FindSystem()) system->startColor = ColorsOf(start, end);
}

void ParticleSystemEntity::ChangeColorRecursive(Color start, Color end) {
    if (!IsEnabled()) return;
    ChangeColor(start, end);
    ForEachOtherSystem([&](ParticleSystem& system) { system.startColor = ColorsOf(start, end); });
}

// The index counts in the loaded list, which is not loaded here. An index outside it, or an entry
// that is gone, is passed over.
void ParticleSystemEntity::ChangeColor(Color start, Color end, int index) {
    if (!IsEnabled()) return;
    if (!_particleCreatedFromTemplate) {
        Debug::LogErrorCat("ParticleSystemEntity can not change colors by index before Init on ", GetName(), "!");
        return;
    }
    if (index < 0 || index >= static_cast<int>(customParticleSytems.size())) return;
    if (ParticleSystem* system = customParticleSytems[index].Get()) system->startColor = ColorsOf(start, end);
}

// Leaves the stored `simulationSpeed` alone, so multiplying does not add up: from 1, doubling
// twice gives 2 and not 4.
void ParticleSystemEntity::ChangeSimulationSpeed(float newSpeed) {
    if (IsEnabled() && _particleCreatedFromTemplate && customParticleSystem)
        customParticleSystem->simulationSpeed = newSpeed;
}

void ParticleSystemEntity::ChangeSimulationSpeedRecursive(float newSpeed) {
    if (!IsEnabled() || !_particleCreatedFromTemplate) return;
    ChangeSimulationSpeed(newSpeed);
    // The main system has its speed from the call above; this reaches the rest.
    ForEachOtherSystem([=](ParticleSystem& system) { system.simulationSpeed = newSpeed; });
}

}  // namespace Framework::Custom
