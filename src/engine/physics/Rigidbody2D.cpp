/*
 * Stores a body's settings and motion and notes its entry in the physics world when they change.
 * The entry exists only between OnEnable and OnDisable; without it, values are merely kept. Forces
 * and torques add up in fields, while an impulse goes straight into the velocity.
 */
#include "engine/physics/Rigidbody2D.h"

#include "engine/physics/Collider2D.h"
#include "engine/physics/PhysicsEntries.h"
#include "engine/physics/PhysicsWorld.h"

namespace Engine {
namespace {

/// What is no number, or beyond all measure, would spread from body to body.
float Tame(float value) { return std::abs(value) < 1e6f ? value : 0; }
// Each axis is judged alone: (2e6, 3) becomes (0, 3). NaN fails the comparison and becomes 0 too.
Vector2 Tame(Vector2 value) { return {Tame(value.x), Tame(value.y)}; }

}  // namespace

void Rigidbody2D::TellWorld() {
    if (_entry) _entry->world.NoteChanged(*_entry);
}

void Rigidbody2D::SetBodyType(BodyType type) {
    if (_type == type) return;
    _type = type;
    WakeUp();
}

void Rigidbody2D::SetSimulated(bool isSimulated) {
    if (_isSimulated == isSimulated) return;
    _isSimulated = isSimulated;
    if (!_entry) return;
    TellWorld();
    // Makes Place put the colliders into the trees or take them out.
    for (ColliderEntry* collider : _entry->colliders) collider->OnPlaceChanged();
}

void Rigidbody2D::SetPartsSolid(bool areSolid) {
    if (std::exchange(_arePartsSolid, areSolid) != areSolid && _entry) _entry->world.Refilter(*_entry);
}

void Rigidbody2D::SetVelocity(Vector2 velocity) {
    _velocity = Tame(velocity);
    // Setting a velocity of zero doesn't wake a sleeping body.
    if (velocity.SquaredLength() > 0) _isAsleep = false;
    TellWorld();
}

void Rigidbody2D::SetAngularVelocity(float velocity) {
    _angularVelocity = Tame(velocity);
    if (velocity != 0) _isAsleep = false;
    TellWorld();
}

void Rigidbody2D::AddForce(Vector2 force) {
    if (_type != BodyType::Dynamic) return;
    _force += Tame(force);
    WakeUp();
}

void Rigidbody2D::AddTorque(float torque) {
    if (_type != BodyType::Dynamic) return;
    _torque += Tame(torque);
    WakeUp();
}

void Rigidbody2D::AddImpulse(Vector2 impulse) {
    if (_type != BodyType::Dynamic) return;
    // With mass 2, an impulse of (4, 0) adds (2, 0). Automatic mass is 0 without colliders, so the
    // lower bound prevents a division by zero.
    SetVelocity(_velocity + impulse / std::max(GetMass(), 1e-6f));
}

void Rigidbody2D::WakeUp() {
    _isAsleep = false;
    TellWorld();
}

float Rigidbody2D::GetMass() const {
    if (!_isAutoMass) return _mass;
    float mass = 0;
    // Inactive colliders weigh too, but those belonging to another body further down are left out.
    for (const Collider2D* collider : GetGameObject().GetComponentsInChildren<Collider2D>(Include::Inactive))
        if (collider->GetBody() == this) mass += GetArea(collider->GetShape());
    return mass;
}

void Rigidbody2D::SetMass(float mass) {
    if (_entry) _entry->needsMass = true;
    // Zero, negative and NaN masses become 1e-4.
    Change(_mass, mass > 0 ? std::min(mass, 1e6f) : 1e-4f);
}

void Rigidbody2D::SetAutoMass(bool isAutoMass) {
    if (_entry) _entry->needsMass = true;
    Change(_isAutoMass, isAutoMass);
}

void Rigidbody2D::SetMaterial(Ref<PhysicsMaterial2D> material) {
    _material = material;
    if (!_entry) return;
    // Being placed again marks their solids as stale.
    for (ColliderEntry* collider : _entry->colliders) collider->OnPlaceChanged();
}

void Rigidbody2D::OnEnable() {
    _isAsleep = _sleepMode == BodySleep::StartAsleep;
    World::Get().GetSystem<PhysicsWorld>().Enter(*this);
}
void Rigidbody2D::OnDisable() { World::Get().GetSystem<PhysicsWorld>().Leave(*this); }

}  // namespace Engine
