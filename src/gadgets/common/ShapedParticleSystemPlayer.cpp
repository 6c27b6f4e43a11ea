#include "gadgets/common/ShapedParticleSystemPlayer.h"

#include "engine/math/Triangulate.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

template <class Points, class Triangles>
static std::shared_ptr<const ParticleMesh> MeshOf(const Points& points, const Triangles& triangles) {
    return std::make_shared<const ParticleMesh>(std::vector<Vector3>(points.begin(), points.end()),
                                                std::vector<uint16_t>(triangles.begin(), triangles.end()));
}
std::shared_ptr<const ParticleMesh> ShapedParticleSystemPlayer::MakeMesh(const Sprite& sprite) {
    return MeshOf(sprite.GetVertices(), sprite.GetTriangles());
}
std::shared_ptr<const ParticleMesh> ShapedParticleSystemPlayer::MakeMesh(const PolygonCollider2D& area) {
    return MeshOf(area.GetPoints(), Triangulate(area.GetPoints()));
}

void ShapedParticleSystemPlayer::PlayParticle(SpriteRenderer* shape, const Vector3* position) {
    if (!shape || !shape->GetSprite() || !particleEntity) {
        Debug::LogWarning(
            "ShapedParticleSystemPlayer null SpriteRenderer or ParticleEntity received. Particle will not be played!");
        return;
    }
    PlayAt(MakeMesh(*shape->GetSprite()), position ? *position : shape->GetTransform().GetPosition());
}

void ShapedParticleSystemPlayer::PlayParticle(PolygonCollider2D* shape, const Vector3* position) {
    if (!shape || !particleEntity) {
        Debug::LogWarning(
            "ShapedParticleSystemPlayer null PolygonCollider2D or ParticleEntity received. Particle will not be "
            "played!");
        return;
    }
    PlayAt(MakeMesh(*shape), position ? *position : shape->GetTransform().GetPosition());
}

void ShapedParticleSystemPlayer::PlayAt(std::shared_ptr<const ParticleMesh> mesh, Vector3 place) {
    PlayParticle(std::move(mesh));
    particleEntity->GetGeneratedParticleSystem().GetTransform().SetPosition(place);
}

void ShapedParticleSystemPlayer::PlayParticle(std::shared_ptr<const ParticleMesh> mesh) {
    if (!mesh || !particleEntity) {
        Debug::LogWarning(mesh ? "ShapedParticleSystemPlayer missing particle entity!"
                               : "ShapedParticleSystemPlayer null Mesh received. Particle will not be played!");
        return;
    }
    ParticleSystem& system = particleEntity->GetGeneratedParticleSystem();
    CancelStopParticle();
    if (_fading->fullRate) system.rateOverTime = *std::exchange(_fading->fullRate, {});
    system.shape.isOn = true;
    system.shape.type = shapeType;
    system.shape.meshPlace = meshShapeType;
    system.shape.mesh = std::move(mesh);
    system.Play();
    if (audioClip) PlayAudio();
}

void ShapedParticleSystemPlayer::PlayAudio() {
    // Its own: one that others get too would fall silent with them.
    if (!_audioController) _audioController = ReserveSoundAt(*particleEntity, audioClip);
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
}

void ShapedParticleSystemPlayer::StopAudio() {
    if (_audioController && _audioController->IsPlaying()) _audioController->Stop();
}

void ShapedParticleSystemPlayer::StopParticle(bool instant, Component* host) {
    if (!particleEntity) return;
    if (!instant && host && host->IsActiveAndEnabled()) {
        host->StartRoutine(StopSlowly(particleEntity, _audioController, stopDelay, _fading));
        return;
    }
    if (!instant) Debug::LogWarning("ShapedParticleSystemPlayer has no active host: the particles stop at once");
    StopParticlesAndSound();
}

void ShapedParticleSystemPlayer::StopParticlesAndSound() {
    CancelStopParticle();
    StopAll(particleEntity, _audioController);
}

void ShapedParticleSystemPlayer::StopAll(const Ref<ParticleSystemEntity>& entity, const Ref<AudioController>& sound) {
    if (entity) entity->GetGeneratedParticleSystem().StopAndClear();
    if (sound && sound->IsPlaying()) sound->Stop();
}

Routine ShapedParticleSystemPlayer::StopSlowly(Ref<ParticleSystemEntity> entity, Ref<AudioController> sound,
                                               float delay, std::shared_ptr<Fading> fading) {
    const int number = ++fading->number;
    const Ref<ParticleSystem> system = &entity->GetGeneratedParticleSystem();
    if (!fading->fullRate) fading->fullRate = system->rateOverTime;
    while (system && system->IsPlaying() && system->GetParticleCount() > 0) {
        system->rateOverTime = system->rateOverTime.max / 2;
        co_await Seconds{1};
        if (number != fading->number) co_return;
    }
    co_await Seconds{delay};
    if (number == fading->number) StopAll(entity, sound);
}

// An area -------------------------------------------------------------------------------------------------------------

}  // namespace Framework::Custom
