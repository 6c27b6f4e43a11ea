#include "engine/physics/AreaEffector2D.h"

#include <box2d/b2_body.h>

#include "engine/math/Numbers.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Contacts.h"
#include "engine/physics/NativeShape.h"
#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void AreaEffector2D::OnEnable() { World::Get().GetSystem<PhysicsWorld>()._areas.push_back(this); }
void AreaEffector2D::OnDisable() { std::erase(World::Get().GetSystem<PhysicsWorld>()._areas, this); }

bool AreaEffector2D::Push(Random& chance) const {
    std::vector<const BodyEntry*> pushed;  // each body once, however many of its colliders are inside
    GetGameObject().ForEachComponent(TypeOf<Collider2D>(), [&](Component& component) {
        const auto& collider = static_cast<const Collider2D&>(component);
        if (!collider._entry || !collider.usedByEffector) return;
        for (const ColliderOverlap* overlap : collider._entry->overlaps) {
            const ColliderEntry& inside = overlap->a == collider._entry ? *overlap->b : *overlap->a;
            if (!inside.body || !inside.body->native || inside.body->native->GetType() != b2_dynamicBody) continue;
            if (useColliderMask && !colliderMask.Has(inside.layer)) continue;
            if (std::find(pushed.begin(), pushed.end(), inside.body) != pushed.end()) continue;
            pushed.push_back(inside.body);

            const float degrees = forceAngle + (useGlobalAngle ? 0 : GetTransform().GetEulerAngles().z);
            const float angle = degrees * kRadiansPerDegree;
            const float strength = forceMagnitude + chance.Between(-1, 1) * forceVariation;
            const b2Vec2 force(std::cos(angle) * strength, std::sin(angle) * strength);
            b2Body& body = *inside.body->native;
            if (forceTarget == EffectorTarget::Collider)
                body.ApplyForce(force, ToNative(inside.collider.GetBounds().center), true);
            else
                body.ApplyForceToCenter(force, true);
            body.SetLinearVelocity(1 / (1 + Clock::kFixedStep * drag) * body.GetLinearVelocity());
            body.SetAngularVelocity(1 / (1 + Clock::kFixedStep * angularDrag) * body.GetAngularVelocity());
        }
    });
    return !pushed.empty();
}

}  // namespace Engine
