#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/physics/PolygonCollider2D.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

/// Lets particles rest on the whole shape of a thing: foam on what is washed. Its owner keeps it as a field.
struct RECORD ShapedParticleSystemPlayer {
    Ref<ParticleSystemEntity> particleEntity;
    Ref<AudioClip> audioClip;
    /// A slow stop waits this long after the last particle.
    float stopDelay = 5;
    ParticleShapeType shapeType = ParticleShapeType::Mesh;
    ParticleMeshPlace meshShapeType = ParticleMeshPlace::Triangle;

    // On a picture or an area; without a position where that is.
    void PlayParticle(SpriteRenderer* shapeRenderer, const Vector3* position = nullptr);
    void PlayParticle(PolygonCollider2D* shapeCollider, const Vector3* position = nullptr);
    void PlayParticle(std::shared_ptr<const ParticleMesh> mesh);

    /// At once, or with fewer and fewer particles. For that it needs a host that is switched on and outlives the foam.
    void StopParticle(bool instant, Component* host);
    void StopParticlesAndSound();
    /// A slow stop that is under way ends, and the particles go on.
    void CancelStopParticle() { ++_fading->number; }

    void PlayAudio();
    void StopAudio();
    AudioController* GetAudioController() const { return _audioController.Get(); }

    static std::shared_ptr<const ParticleMesh> MakeMesh(const Sprite& sprite);
    static std::shared_ptr<const ParticleMesh> MakeMesh(const PolygonCollider2D& area);

private:
    /// What a slow stop shares with its player, which may end before it.
    struct Fading {
        int number = 0;                         // of the latest stop
        std::optional<ParticleRange> fullRate;  // before it
    };
    static Routine StopSlowly(Ref<ParticleSystemEntity> entity, Ref<AudioController> sound, float delay,
                              std::shared_ptr<Fading> fading);
    static void StopAll(const Ref<ParticleSystemEntity>& entity, const Ref<AudioController>& sound);
    void PlayAt(std::shared_ptr<const ParticleMesh> mesh, Vector3 place);

    Ref<AudioController> _audioController;
    std::shared_ptr<Fading> _fading = std::make_shared<Fading>();
};

}  // namespace Framework::Custom
