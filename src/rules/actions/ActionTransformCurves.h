#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/TweenAction.h"
#include "rules/modules/ActionModuleTransformCurves.h"

namespace Framework::Actions {

/// Moves, turns and resizes its target along curves. What is on its way back when its room is saved is back at once.
class ActionTransformCurves final : public TweenAction, public IComeToRest {
public:
    using AnimationType = ActionModuleTransformCurves::AnimationType;

    ActionModuleTransformCurves curves;

    /// The first channel of that type, or none.
    ActionModuleTransformCurves::Module* GetModule(AnimationType type);
    // Where the first channel of its type leads. Nothing happens without one.
    WIRED void SetPositionValues(Vector2 value) { SetValue(AnimationType::Position, value); }
    WIRED void SetLocalPositionValues(Vector2 value) { SetValue(AnimationType::LocalPosition, value); }
    WIRED void SetFreeScaleValues(Vector2 value) { SetValue(AnimationType::FreeScale, value); }
    WIRED void SetRotationValues(float value) { SetValue(AnimationType::Rotation, value); }
    WIRED void SetLocalRotationValues(float value) { SetValue(AnimationType::LocalRotation, value); }
    WIRED void SetUniformScaleValues(float value) { SetValue(AnimationType::UniformScale, value); }
    WIRED void SetValueForModule(int32_t index, Vector2 value);

    void ComeToRest() override { curves.FinishRevert(); }

protected:
    ActionModule& GetModule() override { return curves; }

private:
    void SetValue(AnimationType type, Vector2 value);
    void SetValue(AnimationType type, float value);
};

}  // namespace Framework::Actions
