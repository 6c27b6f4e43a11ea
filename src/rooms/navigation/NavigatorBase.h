#pragma once

#include "engine/math/AnimationCurve.h"
#include "engine/tween/Tween.h"
#include "framework/managers/ManagerRunner.h"

namespace Framework::Core::Rooms {

/// Shows that one can go on here: a circle, its first child, that sways a little, with an arrow in it.
class NavigatorBase : public Behaviour {
public:
    static constexpr float idleStrength = 0.15f;
    static constexpr float idleDuration = 2;
    static constexpr float clickScaleMultiplier = 0.15f;
    static constexpr float scaleDuration = 1;

    bool doIdleTween = true;
    AnimationCurve idleCurve;

    void KillTweens();
    /// The answer to a tap.
    void PunchScale();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    void BeginIdleLoop();

    Ref<ManagerRunner> managerRunner;

private:
    Tween _scaleTweener;
    Ref<Transform> _circleTransform;
    Ref<Transform> _arrowTransform;
};

}  // namespace Framework::Core::Rooms
