#pragma once

#include "engine/tween/TransformTweens.h"
#include "rules/modules/ActionModule.h"

// Modules that move, turn and resize their target, alone or all at once.

namespace Framework::ActionModules {

// The numbers of all these are stored.

/// Relative to the parent or in the world.
enum class PosRotType { Local = 0, World = 1 };
/// What becomes of the two ends from run to run.
enum class AnimateType {
    Simple = 0,              // they stay
    AccumulativeOffset = 1,  // each way forward leads one `difference` further
    Shifting = 2,            // both move on by the `difference`
    ChangeBy = 3             // a run leads this far from wherever the target is
};
enum class ScaleType {
    UniformScale = 0,
    FreeScale = 1,
    UniformWidthSize = 2,   // until the pictures are so wide
    UniformHeightSize = 3,  // or so high
    DynamicSize = 4,        // not supported
    FixedSize = 5           // both
};
/// For the widths and heights: whether the target may grow and shrink.
enum class SizingType { ShrinkAndStretch = 0, ShrinkOnly = 1, StretchOnly = 2 };

class RECORD ActionModuleTransformPosition : public ActionModule {
public:
    PosRotType type = PosRotType::Local;
    AnimateType animationType = AnimateType::Simple;
    /// Where it goes; with `ChangeBy` how far.
    Vector2 offset;
    /// Where it comes back to.
    Vector2 origin;
    Vector2 difference;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    /// Ends everything that moves the target, also what others do with it: where it is, or at its end.
    void Halt(bool finish = false) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleTransformPosition>().fullName; }

private:
    void Begin(Transform& target, Vector2 end, float seconds, float delay, Ease ease);
    void MoveEnds(float sign);

    SAVED Vector2 _end;  // of the run that is under way
    Tween _tween;
    Ref<Transform> _target;
};

class RECORD ActionModuleTransformRotation : public ActionModule {
public:
    PosRotType type = PosRotType::Local;
    TurnMode mode = TurnMode::ShortestWay;
    AnimateType animationType = AnimateType::Simple;
    /// The angle at its end, in degrees CLOCKWISE; with `ChangeBy` how far it turns, counter-clockwise.
    float rotation = 90;
    /// The angle that it comes back to, counter-clockwise.
    float origin = 0;
    float difference = 0;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    void Halt(bool finish = false) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleTransformRotation>().fullName; }

private:
    void Begin(Transform& target, float end, float seconds, float delay, Ease ease);
    void MoveEnds(float sign);
    float GetAngle(const Transform& target) const;

    SAVED float _end = 0;
    Tween _tween;
    Ref<Transform> _target;
};

class RECORD ActionModuleTransformScale : public ActionModule {
public:
    ScaleType scaleType = ScaleType::UniformScale;
    SizingType sizeType = SizingType::ShrinkAndStretch;
    /// The scale at its end, or the wanted size.
    Vector3 scale{1, 1, 1};
    /// The scale that it comes back to.
    Vector3 origin{1, 1, 1};

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    /// One that was stopped doesn't go on when the room is entered again.
    void Halt(bool finish = false) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleTransformScale>().fullName; }

private:
    /// None where the target may not be resized like that.
    std::optional<Vector3> FindEnd(const Transform& target) const;

    Tween _tween;
    Ref<Transform> _target;
};

/// Runs the chosen ones together, and tells of it once: the first of them ends the run.
class RECORD ActionModuleTransform : public ActionModule {
public:
    bool doPosition = false;
    ActionModuleTransformPosition position;
    bool doRotation = false;
    ActionModuleTransformRotation rotation;
    bool doScale = false;
    ActionModuleTransformScale scale;

    using ActionModule::Execute;
    using ActionModule::Revert;
    void Execute(Transform* target, const ActionBasicProperty& property) override;
    void Revert(Transform* target, const ActionBasicProperty& property) override;
    void Halt(bool finish = false) override;
    void FinishRevert() override;

    void InitSaveLoad() override;
    void UninitSaveLoad() override;
    void SetResuming(bool isResuming) override;
    /// All three warn in that object's name too.
    void SetDebugObject(GameObject& object) override;

protected:
    const std::string& GetTypeName() const override { return TypeOf<ActionModuleTransform>().fullName; }

private:
    template <class Act>
    bool ForEachChosen(const Act& act);
    void ListenToParts();

    Ref<Transform> _target;
    std::array<Subscription, 6> _partEnds;  // all set, or none in a copy
};

}  // namespace Framework::ActionModules
