#pragma once

#include "engine/particles/ParticleSystem.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// The particles that a gadget owns: smoke, sparkles, foam. It uses the system that stands below it, as that is, or
/// makes one from a template with the settings below. Gadgets then play, stop and recolour it without knowing more.
///
/// While it is switched off it ignores all of that, but can still make its system.
class ParticleSystemEntity : public Behaviour {
public:
    using Systems = std::vector<Ref<ParticleSystem>>;
    /// It has made its system, and it ended itself after its last particle.
    Event<ParticleSystemEntity*, ParticleSystem*, const Systems&> onCreated, onDestroyed;
    FrameworkEvent Created, Destroyed;

    Ref<ParticleSystem> particleTemplate;
    DESIGNED Ref<ParticleSystem> customParticleSystem;
    /// It and all active systems below it. Loaded once.
    UNSAVED Systems customParticleSytems;
    /// Looks for its system, or makes it, at once and not only when it is needed.
    bool autoCreate = true;

    // The system that is made: each particle draws its own value between x and y. ------------------------------------

    Vector2 lifetime{0, 1}, speed{0, 1}, size{0, 1}, gravity{1, 1};
    ParticleSpace space = ParticleSpace::Local;
    /// Also what the multiplied speeds count from.
    float simulationSpeed = 1;
    Ref<Material> material;
    Ref<Texture> image;
    Color startColor{1, 0, 0, 1}, endColor{0, 0, 1, 1};
    /// The systems below get the colours too.
    bool recursiveColors = false;
    /// Particles a second.
    Vector2 rate{50, 50};
    ParticleShapeType shape = ParticleShapeType::Sphere;
    float shapeRadius = 1, shapeRadiusThickness = 1, shapeRadiusDonut = 0.5f, shapeArc = 360, shapeAngle = 0;
    bool autoPlay = true;
    bool loop = true;
    float duration = 1;
    ParticleScaling scaleMode = ParticleScaling::Hierarchy;
    // The template's own unless set.
    ParticleRenderMode renderMode = static_cast<ParticleRenderMode>(ParticleSystem::kUnsetMode);
    float cameraVelocityScale = ParticleSystem::kUnset;
    float velocityScale = ParticleSystem::kUnset;
    float lengthScale = ParticleSystem::kUnset;
    ParticleStopAction stopAction = ParticleStopAction::None;
    /// Its object ends once the system has played and is gone, which takes the stop action `Destroy`.
    bool destroyEntityOnEnd = false;

    // ----------------------------------------------------------------------------------------------------------------

    /// Finds or makes it when it is first needed.
    ParticleSystem& GetGeneratedParticleSystem();
    bool IsPlaying() { return GetGeneratedParticleSystem().IsPlaying(); }
    bool IsEmitting() { return GetGeneratedParticleSystem().IsEmitting(); }
    bool IsPaused() { return GetGeneratedParticleSystem().IsPaused(); }

    WIRED void Play();
    WIRED void Stop();
    WIRED void Clear();
    WIRED void StopAndClear();

    // Colours are kept with the room.
    WIRED void ChangeColor(Color color) { ChangeColor(color, color); }
    void ChangeColor(Color startColor, Color endColor);
    WIRED void ChangeColorRecursive(Color color) { ChangeColorRecursive(color, color); }
    void ChangeColorRecursive(Color startColor, Color endColor);
    /// Of one of the loaded systems alone; these are not kept.
    void ChangeColor(Color color, int subIndex) { ChangeColor(color, color, subIndex); }
    void ChangeColor(Color startColor, Color endColor, int submoduleIndex);

    // Only of a system that it has made.
    WIRED void ChangeSimulationSpeed(float speed);
    WIRED void ChangeSimulationSpeedRecursive(float speed);
    WIRED void MultiplySimulationSpeed(float multiply) { ChangeSimulationSpeed(simulationSpeed * multiply); }
    WIRED void MultiplySimulationSpeedRecursive(float multiply) {
        ChangeSimulationSpeedRecursive(simulationSpeed * multiply);
    }

    /// Puts the rate and the shape back to what is set here.
    WIRED void SetEmissionAndShapeModules();
    void SetParticleMainModuleAndRendererProperties();
    /// Without a template it is an empty system.
    void CreateParticleFromTemplate(const ParticleSystem* from = nullptr);
    void LoadSubParticleSystems(bool force = false);
    void DispatchDestroyedEvent();

    void OnBeforeSerialize() override;
    void OnCreate() override;

private:
    /// Its own, or the first one below it.
    ParticleSystem* FindSystem();
    template <class Act>
    void ForEachOtherSystem(const Act& act);
    Routine WaitForEnd();

    UNSAVED bool _playChildrenParticles = true;
    bool _particleCreatedFromTemplate = false;
    RoutineHandle _liveCheck;
};

}  // namespace Framework::Custom
