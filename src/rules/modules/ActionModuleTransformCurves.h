#pragma once

#include "engine/math/AnimationCurve.h"
#include "engine/tween/TransformTweens.h"
#include "rules/modules/ActionModule.h"

namespace Framework::ActionModules {

/// Moves, turns and resizes its target at once, each along a curve of its own: a frog that leaps, stretches and lands.
/// The first of its channels ends the run. It goes on where it was when the room is entered again.
class RECORD ActionModuleTransformCurves : public ActionModule {
public:
    /// What a channel drives. The numbers are stored.
    enum class AnimationType {
        Position = 0,
        LocalPosition = 1,
        Rotation = 2,
        LocalRotation = 3,
        UniformScale = 4,
        FreeScale = 5
    };
    struct RECORD Curves {
        AnimationCurve curveX = AnimationCurve::Linear(0, 0, 1, 1);
        AnimationCurve curveY = AnimationCurve::Linear(0, 0, 1, 1);
    };
    struct RECORD Module {
        bool enabled = true;
        AnimationType type = AnimationType::Position;
        /// The way back has curves of its own.
        bool separateSets = false;
        TurnMode rotateMode = TurnMode::ShortestWay;
        /// Where it leads: angles clockwise, and with one value only x.
        Vector2 value;
        /// Where the way back ends. Scales always come back to 1.
        Vector2 origin;
        Curves curveExecute, curveRevert;
        /// How far it was when the room was saved, in seconds.
        float savedProgress = 0;

        bool UseOnlyX() const { return type >= AnimationType::Rotation && type <= AnimationType::UniformScale; }

    private:
        friend class ActionModuleTransformCurves;
        Tween _x, _y;
    };

    std::vector<Module> modules;
    /// The next channel that starts doesn't wait.
    bool wasPaused = false;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    void Halt(bool finish = false) override;
    void FinishRevert() override;
    void BeforeSave(Rooms::Room* room) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleTransformCurves>().fullName; }

private:
    void Play(Transform& target, const ActionBasicProperty& property, bool isForward);
    void PlayChannel(Module& module, Transform& target, float duration, float delay, bool isForward);
    /// Puts the target where a run that goes on has begun.
    static void Place(const Module& module, Transform& target, Vector2 start);

    Ref<Transform> _target;
};

}  // namespace Framework::ActionModules
