#pragma once

#include "engine/core/Component.h"
#include "engine/math/Random.h"
#include "engine/physics/Layers.h"

namespace Engine {

enum class EffectorTarget { Body, Collider };

/// Pushes the bodies inside the triggers of its object, like wind or a current. The triggers must be marked
/// `usedByEffector`.
class AreaEffector2D : public Behaviour {
public:
    /// Pushes only what is on the layers of the mask.
    DESIGNED bool useColliderMask = true;
    DESIGNED LayerMask colliderMask = LayerMask::All();
    /// The angle is the world's, not the object's.
    DESIGNED bool useGlobalAngle = false;
    DESIGNED float forceAngle = 0;
    DESIGNED float forceMagnitude = 0;
    /// Each step adds up to this much, or takes it away.
    DESIGNED float forceVariation = 0;
    DESIGNED EffectorTarget forceTarget = EffectorTarget::Body;
    DESIGNED float drag = 0;
    DESIGNED float angularDrag = 0;

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PhysicsWorld;
    /// Acts for one step. False where there is nobody to push.
    bool Push(Random& chance) const;
};

}  // namespace Engine
