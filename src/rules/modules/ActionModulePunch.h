#pragma once

#include "engine/tween/TransformTweens.h"
#include "rules/modules/ActionModule.h"

// Modules that push or shake their target and let it come to rest again.

namespace Framework::ActionModules {

/// What is pushed. The numbers are stored.
enum class PunchType { position = 0, scale = 1, rotation = 2 };
using ShakeType = PunchType;

/// What both have in common. On the way back the target moves to `origin`, at a speed and not in a time.
class RECORD ActionModuleSwing : public ActionModule {
public:
    /// Goes on until it is halted, and never ends.
    bool loop = false;
    /// How far; angles are its x.
    Vector2 strength{1, 1};
    int32_t vibrato = 10;
    Vector3 origin;
    float revertSpeed = 1;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    void Halt(bool finish = false) override;

protected:
    virtual PunchType GetSwingType() const { return PunchType::position; }
    virtual Tween Swing(Transform& /*target*/, float /*seconds*/) { return {}; }

private:
    Tween _tween;
    Ref<Transform> _target;
};

/// Pushes its target, which springs back and forth until it is at rest.
class RECORD ActionModulePunch : public ActionModuleSwing {
public:
    PunchType punchType = PunchType::position;
    /// How far it springs to the other side, from 0 to 1.
    float elasticity = 1;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModulePunch>().fullName; }
    PunchType GetSwingType() const override { return punchType; }
    Tween Swing(Transform& target, float seconds) override;
};

/// Shakes its target.
class RECORD ActionModuleShake : public ActionModuleSwing {
public:
    ShakeType shakeType = ShakeType::position;
    /// How far it strays from the straight line, from 0 to 180 degrees.
    float randomness = 90;
    /// Dies down little by little.
    bool fadeOut = true;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleShake>().fullName; }
    PunchType GetSwingType() const override { return shakeType; }
    Tween Swing(Transform& target, float seconds) override;
};

}  // namespace Framework::ActionModules
