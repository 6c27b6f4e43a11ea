#include "engine/physics/HingeJoint2D.h"

#include <box2d/b2_body.h>
#include <box2d/b2_revolute_joint.h>
#include <box2d/b2_world.h>

#include "engine/math/Numbers.h"
#include "engine/physics/NativeShape.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"

namespace Engine {

void HingeJoint2D::OnEnable() {
    World::Get().GetSystem<PhysicsWorld>()._hinges.push_back(this);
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

void HingeJoint2D::Tie() {
    if (_native && !_isStale) return;
    auto& world = World::Get().GetSystem<PhysicsWorld>();
    if (_native) world._native->DestroyJoint(std::exchange(_native, nullptr));
    const auto* own = GetComponent<Rigidbody2D>();
    const Rigidbody2D* other = GetConnectedBody().Get();
    const BodyEntry* entry = own ? own->_entry : nullptr;
    const BodyEntry* otherEntry = other ? other->_entry : nullptr;
    if (!entry || !entry->native || entry == otherEntry) return;
    // A body that is gone, or out of the physical world, holds nothing. Only no body at all means the world.
    if (!GetConnectedBody().IsEmpty() && (!otherEntry || !otherEntry->native)) return;

    const Vector2 anchor = GetTransform().TransformPoint(GetAnchor());
    Vector2 connected = GetConnectedAnchor();
    if (IsAutoConfigureConnectedAnchor())
        connected = anchor;
    else if (other)
        connected = other->GetTransform().TransformPoint(connected);
    if (!IsInReach(anchor) || !IsInReach(connected)) return;
    b2RevoluteJointDef definition;
    definition.bodyA = otherEntry ? otherEntry->native : world._room;
    definition.bodyB = entry->native;
    definition.localAnchorA = definition.bodyA->GetLocalPoint(ToNative(connected));
    definition.localAnchorB = definition.bodyB->GetLocalPoint(ToNative(anchor));
    definition.referenceAngle = definition.bodyB->GetAngle() - definition.bodyA->GetAngle();
    definition.collideConnected = IsEnableCollision();
    definition.enableLimit = _useLimits;
    definition.lowerAngle = std::min(_lowerAngle, _upperAngle) * kRadiansPerDegree;
    definition.upperAngle = std::max(_lowerAngle, _upperAngle) * kRadiansPerDegree;
    definition.enableMotor = _useMotor;
    definition.motorSpeed = _motorSpeed * kRadiansPerDegree;
    definition.maxMotorTorque = _maxMotorTorque;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(this);
    _native = world._native->CreateJoint(&definition);
    _isStale = false;
}

void HingeJoint2D::BreakIfOverloaded() {
    constexpr float kStepsPerSecond = 1 / Clock::kFixedStep;
    if (!_native || (_native->GetReactionForce(kStepsPerSecond).Length() <= breakForce &&
                     std::abs(_native->GetReactionTorque(kStepsPerSecond)) <= breakTorque))
        return;
    SetEnabled(false);
    Object::Destroy(this);
}

}  // namespace Engine
