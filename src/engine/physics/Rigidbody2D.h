#pragma once

#include "engine/core/Component.h"
#include "engine/physics/PhysicsMaterial2D.h"

namespace Engine {

struct BodyEntry;

enum class BodyType {
    Dynamic,    // falls, is pushed, and moves its object
    Kinematic,  // goes where its object goes, or steadily at its own velocity
    Static
};
enum class BodyDetection { Discrete, Continuous };
enum class BodySleep { Never, StartAwake, StartAsleep };
enum class BodyInterpolation { None, Interpolate, Extrapolate };
namespace BodyConstraints {
inline constexpr int FreezeX = 1;
inline constexpr int FreezeY = 2;
inline constexpr int FreezeRotation = 4;
}  // namespace BodyConstraints

/// Makes an object, with all colliders below it, one physical thing. The position may be written by code at any time
/// and counts at once.
class Rigidbody2D : public Component {
public:
    DESIGNED BodyType GetBodyType() const { return _type; }
    /// Keeps the velocity.
    void SetBodyType(BodyType type);
    /// Switched off, it and its colliders are out of the physical world, and it goes where its object goes.
    DESIGNED bool IsSimulated() const { return _isSimulated; }
    WIRED void SetSimulated(bool isSimulated);

    Vector2 GetVelocity() const { return _velocity; }
    void SetVelocity(Vector2 velocity);
    /// Degrees a second, counter-clockwise.
    float GetAngularVelocity() const { return _angularVelocity; }
    void SetAngularVelocity(float velocity);

    // Pushes act on dynamic bodies only.

    /// Acts for one step of the physical world: the velocity changes by force * 0.02 / mass.
    void AddForce(Vector2 force);
    void AddTorque(float torque);
    /// Changes the velocity at once by impulse / mass.
    void AddImpulse(Vector2 impulse);

    /// Whether it has come to rest and waits for a push.
    bool IsAsleep() const { return _isAsleep; }
    void WakeUp();

    /// With automatic mass, what its colliders weigh: 1 for each square unit.
    DESIGNED float GetMass() const;
    void SetMass(float mass);
    DESIGNED bool IsAutoMass() const { return _isAutoMass; }
    void SetAutoMass(bool isAutoMass);
    DESIGNED float GetDrag() const { return _drag; }
    void SetDrag(float drag) { Change(_drag, drag); }
    DESIGNED float GetAngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float drag) { Change(_angularDrag, drag); }
    DESIGNED float GetGravityScale() const { return _gravityScale; }
    void SetGravityScale(float scale) { Change(_gravityScale, scale); }
    /// For those of its colliders that have none of their own.
    DESIGNED const Ref<PhysicsMaterial2D>& GetMaterial() const { return _material; }
    void SetMaterial(Ref<PhysicsMaterial2D> material);
    /// Continuous: doesn't jump through other moving bodies either.
    DESIGNED BodyDetection GetDetection() const { return _detection; }
    void SetDetection(BodyDetection detection) { Change(_detection, detection); }
    DESIGNED BodySleep GetSleepMode() const { return _sleepMode; }
    void SetSleepMode(BodySleep mode) { Change(_sleepMode, mode); }
    /// Smooths the movement between the steps of the physical world, which keep their own time.
    DESIGNED BodyInterpolation GetInterpolation() const { return _interpolation; }
    void SetInterpolation(BodyInterpolation interpolation) { Change(_interpolation, interpolation); }
    /// Bits of BodyConstraints.
    DESIGNED int GetConstraints() const { return _constraints; }
    void SetConstraints(int constraints) { Change(_constraints, constraints); }
    /// Whether the colliders on objects below its own bump into others too. A table that falls must not catch on what
    /// lies around.
    bool ArePartsSolid() const { return _arePartsSolid; }
    void SetPartsSolid(bool areSolid);

    void OnEnable() override;
    void OnDisable() override;
    int GetHookOrder() const override { return -10000; }

private:
    friend class HingeJoint2D;
    friend class PhysicsWorld;
    friend struct BodyEntry;

    template <class T>
    void Change(T& value, T next) {
        if (value == next) return;
        value = next;
        WakeUp();
    }
    void TellWorld();

    BodyType _type = BodyType::Dynamic;
    bool _isSimulated = true;
    bool _isAutoMass = false;
    bool _isAsleep = false;
    bool _arePartsSolid = true;
    BodyDetection _detection = BodyDetection::Discrete;
    BodySleep _sleepMode = BodySleep::StartAwake;
    BodyInterpolation _interpolation = BodyInterpolation::None;
    int _constraints = 0;
    float _mass = 1, _drag = 0, _angularDrag = 0.05f, _gravityScale = 1;
    Ref<PhysicsMaterial2D> _material;

    Vector2 _velocity, _force;
    float _angularVelocity = 0, _torque = 0;
    BodyEntry* _entry = nullptr;  // while it is active
};

}  // namespace Engine
