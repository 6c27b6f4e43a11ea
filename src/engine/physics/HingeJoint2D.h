#pragma once

#include "engine/physics/AnchoredJoint2D.h"

class b2Joint;

namespace Engine {

/// Lets its body turn about one point. Several in a row make a chain.
class HingeJoint2D : public AnchoredJoint2D {
public:
    DESIGNED bool IsUseMotor() const { return _useMotor; }
    void SetUseMotor(bool use) { Change(_useMotor, use); }
    /// Degrees a second.
    DESIGNED float GetMotorSpeed() const { return _motorSpeed; }
    void SetMotorSpeed(float speed) { Change(_motorSpeed, speed); }
    DESIGNED float GetMaxMotorTorque() const { return _maxMotorTorque; }
    void SetMaxMotorTorque(float torque) { Change(_maxMotorTorque, torque); }

    DESIGNED bool IsUseLimits() const { return _useLimits; }
    void SetUseLimits(bool use) { Change(_useLimits, use); }
    /// Degrees from where the two stood when the joint was made.
    DESIGNED float GetLowerAngle() const { return _lowerAngle; }
    void SetLowerAngle(float angle) { Change(_lowerAngle, angle); }
    DESIGNED float GetUpperAngle() const { return _upperAngle; }
    void SetUpperAngle(float angle) { Change(_upperAngle, angle); }

    void OnEnable() override;
    void OnDisable() override;
    int GetHookOrder() const override { return -10000; }

protected:
    void OnChanged() override;

private:
    friend class PhysicsWorld;

    /// Makes the joint anew where it has changed and both bodies take part.
    void Tie();
    void BreakIfOverloaded();

    template <class T>
    void Change(T& value, T next) {
        value = next;
        OnChanged();
    }

    bool _useMotor = false, _useLimits = false;
    float _motorSpeed = 0, _maxMotorTorque = 10000, _lowerAngle = 0, _upperAngle = 359;
    b2Joint* _native = nullptr;  // while both bodies take part
    bool _isStale = true;        // has to be made anew
};

}  // namespace Engine
