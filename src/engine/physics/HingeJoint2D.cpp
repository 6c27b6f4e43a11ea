#include "engine/physics/HingeJoint2D.h"

#include <box2d/b2_joint.h>
#include <box2d/b2_world.h>

#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void HingeJoint2D::OnEnable() {
    auto& world = World::Get().GetSystem<PhysicsWorld>();
    world._hinges.push_back(this);
    OnChanged();
}

void HingeJoint2D::OnDisable() {
    auto& world = World::Get().GetSystem<PhysicsWorld>();
    std::erase(world._hinges, this);
    if (_native) world._native->DestroyJoint(std::exchange(_native, nullptr));
}

void HingeJoint2D::OnChanged() {
    _isStale = true;
    if (IsActiveAndEnabled()) World::Get().GetSystem<PhysicsWorld>()._areHingesStale = true;
}

}  // namespace Engine
