#include "gadgets/common/ParticleSystemPolygonShape.h"

#include "engine/particles/ParticleShape.h"
#include "engine/particles/ParticleSystem.h"
#include "gadgets/common/ShapedParticleSystemPlayer.h"

namespace Framework::Custom {

void ParticleSystemPolygonShape::OnStart() {
    auto* system = polygonCollider ? GetComponentInChildren<ParticleSystem>() : nullptr;
    if (!system) return;
    system->shape.type = ParticleShapeType::Mesh;
    system->shape.mesh = ShapedParticleSystemPlayer::MakeMesh(*polygonCollider);
    // Only off, not gone: the next visit to the room needs its outline again.
    if (destroyCollider) polygonCollider->SetEnabled(false);
}

}  // namespace Framework::Custom
