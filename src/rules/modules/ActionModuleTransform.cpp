#include "rules/modules/ActionModuleTransform.h"

#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"

namespace Framework::ActionModules {

static KillMode GetKillMode(bool finish) { return finish ? KillMode::Complete : KillMode::Leave; }
static void HaltTarget(const Ref<Transform>& target, bool finish) {
    if (target) KillTweens(*target, GetKillMode(finish));
}

// Position -----------------------------------------------------------------------------------------------------------

void ActionModuleTransformPosition::Execute(Transform* target, const ActionBasicProperty& property) {
    if (target) {
        if (!IsResuming()) {
            const Vector2 place = type == PosRotType::World ? target->GetPosition() : target->GetLocalPosition();
            _end = animationType == AnimateType::ChangeBy ? place + offset : offset;
            MoveEnds(1);
        }
        Begin(*target, _end, property.duration, property.inDelay, property.GetInEase());
        WhenComplete(_tween, &ActionModuleTransformPosition::ExecuteEnd);
    }
    ActionModule::Execute(target, property);
}

void ActionModuleTransformPosition::Revert(Transform* target, const ActionBasicProperty& property) {
    if (Transform* moved = target ? target : lastTarget.Get()) {
        const Vector2 place = type == PosRotType::World ? moved->GetPosition() : moved->GetLocalPosition();
        _end = animationType == AnimateType::ChangeBy ? place - offset : origin;
        MoveEnds(-1);
        Begin(*moved, _end, property.duration, property.outDelay, property.GetOutEase());
        WhenComplete(_tween, &ActionModuleTransformPosition::RevertEnd);
    }
    ActionModule::Revert(target, property);
}

void ActionModuleTransformPosition::Begin(Transform& target, Vector2 end, float seconds, float delay, Ease ease) {
    _tween.Kill();
    _target = &target;
    _tween = type == PosRotType::World ? TweenPosition(target, end, seconds) : TweenLocalPosition(target, end, seconds);
    _tween.SetDelay(delay).SetEase(ease);
}

void ActionModuleTransformPosition::MoveEnds(float sign) {
    if (animationType == AnimateType::Shifting) origin += difference * sign;
    if (animationType == AnimateType::Shifting || animationType == AnimateType::AccumulativeOffset)
        offset += difference * sign;
}

void ActionModuleTransformPosition::Halt(bool finish) {
    HaltTarget(_target, finish);
    DispatchHaltEvent();
}

// Rotation -----------------------------------------------------------------------------------------------------------

void ActionModuleTransformRotation::Execute(Transform* target, const ActionBasicProperty& property) {
    if (target) {
        if (!IsResuming()) {
            _end = animationType == AnimateType::ChangeBy ? GetAngle(*target) + rotation : -rotation;
            MoveEnds(1);
        }
        Begin(*target, _end, property.duration, property.inDelay, property.GetInEase());
        WhenComplete(_tween, &ActionModuleTransformRotation::ExecuteEnd);
    }
    ActionModule::Execute(target, property);
}

void ActionModuleTransformRotation::Revert(Transform* target, const ActionBasicProperty& property) {
    if (Transform* turned = target ? target : lastTarget.Get()) {
        _end = animationType == AnimateType::ChangeBy ? GetAngle(*turned) - rotation : origin;
        MoveEnds(-1);
        Begin(*turned, _end, property.duration, property.outDelay, property.GetOutEase());
        WhenComplete(_tween, &ActionModuleTransformRotation::RevertEnd);
    }
    ActionModule::Revert(target, property);
}

void ActionModuleTransformRotation::Begin(Transform& target, float end, float seconds, float delay, Ease ease) {
    _tween.Kill();
    _target = &target;
    _tween = type == PosRotType::World ? TweenRotation(target, {0, 0, end}, seconds, mode)
                                       : TweenLocalRotation(target, {0, 0, end}, seconds, mode);
    _tween.SetDelay(delay).SetEase(ease);
}

void ActionModuleTransformRotation::MoveEnds(float sign) {
    if (animationType == AnimateType::Shifting) origin += difference * sign;
    if (animationType == AnimateType::Shifting || animationType == AnimateType::AccumulativeOffset)
        rotation += difference * sign;
}

float ActionModuleTransformRotation::GetAngle(const Transform& target) const {
    return (type == PosRotType::World ? target.GetEulerAngles() : target.GetLocalEulerAngles()).z;
}

void ActionModuleTransformRotation::Halt(bool finish) {
    HaltTarget(_target, finish);
    DispatchHaltEvent();
}

// Scale --------------------------------------------------------------------------------------------------------------

void ActionModuleTransformScale::Execute(Transform* target, const ActionBasicProperty& property) {
    if (target) {
        _tween.Kill();
        _target = target;
        scale.z = 1;
        if (const std::optional<Vector3> end = FindEnd(*target)) {
            _tween =
                TweenScale(*target, *end, property.duration).SetDelay(property.inDelay).SetEase(property.GetInEase());
            WhenComplete(_tween, &ActionModuleTransformScale::ExecuteEnd);
        }
    }
    ActionModule::Execute(target, property);
}

void ActionModuleTransformScale::Revert(Transform* target, const ActionBasicProperty& property) {
    if (Transform* resized = target ? target : lastTarget.Get()) {
        _tween.Kill();
        _target = resized;
        _tween =
            TweenScale(*resized, origin, property.duration).SetDelay(property.outDelay).SetEase(property.GetOutEase());
        WhenComplete(_tween, &ActionModuleTransformScale::RevertEnd);
    }
    ActionModule::Revert(target, property);
}

std::optional<Vector3> ActionModuleTransformScale::FindEnd(const Transform& target) const {
    switch (scaleType) {
        case ScaleType::UniformScale:
            return Vector3(scale.x, scale.x, scale.x);
        case ScaleType::FreeScale:
            return scale;
        case ScaleType::UniformWidthSize:
        case ScaleType::UniformHeightSize:
        case ScaleType::FixedSize:
            break;
        default:
            Debug::LogWarningFormat("{0} scale {1} not implemented!", GetTypeName(),
                                    TypeOf<ScaleType>().GetEnumeratorText(static_cast<int64_t>(scaleType)));
            return {};
    }
    const Rect size = CalculateBoundsFromRenderers(target);
    if (size.width <= 0 || size.height <= 0) return {};  // nothing to be seen that could be measured
    if (scaleType == ScaleType::FixedSize) return Vector3(scale.x / size.width, scale.y / size.height, 1);

    const bool byWidth = scaleType == ScaleType::UniformWidthSize;
    const float factor = byWidth ? scale.x / size.width : scale.y / size.height;
    const float now = byWidth ? target.GetLocalScale().x : target.GetLocalScale().y;
    const bool isRefused =
        (factor > now && sizeType == SizingType::ShrinkOnly) || (factor < now && sizeType == SizingType::StretchOnly);
    return isRefused ? std::nullopt : std::optional(Vector3(factor, factor, factor));
}

void ActionModuleTransformScale::Halt(bool finish) {
    HaltTarget(_target, finish);
    DispatchHaltEvent();
    if (_tween.IsActive()) _tween.Kill(GetKillMode(finish));
    tweenStartTime = -1;
}

// All together -------------------------------------------------------------------------------------------------------

template <class Act>
bool ActionModuleTransform::ForEachChosen(const Act& act) {
    bool isAnyChosen = false;
    const auto run = [&](bool isChosen, ActionModule& part) {
        if (!isChosen) return;
        part.subModule = std::exchange(isAnyChosen, true);
        act(part);
    };
    run(doPosition, position);
    run(doRotation, rotation);
    run(doScale, scale);
    return isAnyChosen;
}

void ActionModuleTransform::ListenToParts() {
    size_t next = 0;
    for (ActionModule* part : std::initializer_list<ActionModule*>{&position, &rotation, &scale}) {
        _partEnds[next++] = part->OnExecuteEnd.Add([this] { ExecuteEnd(); });
        _partEnds[next++] = part->OnRevertEnd.Add([this] { RevertEnd(); });
    }
}

void ActionModuleTransform::Execute(Transform* target, const ActionBasicProperty& property) {
    ListenToParts();
    _target = target;
    const bool isAnyChosen = target && ForEachChosen([&](ActionModule& part) { part.Execute(target, property); });
    ActionModule::Execute(target, property);
    if (target && !isAnyChosen) Debug::LogWarning("No transform action selected on " + target->GetName() + "!", target);
}

void ActionModuleTransform::Revert(Transform* target, const ActionBasicProperty& property) {
    ListenToParts();
    Transform* changed = target ? target : lastTarget.Get();
    _target = changed;
    const bool isAnyChosen = changed && ForEachChosen([&](ActionModule& part) { part.Revert(changed, property); });
    ActionModule::Revert(target, property);
    if (changed && !isAnyChosen)
        Debug::LogWarning("No transform action selected on " + changed->GetName() + "!", changed);
}

void ActionModuleTransform::Halt(bool finish) {
    HaltTarget(_target, finish);
    DispatchHaltEvent();
    position.tweenStartTime = rotation.tweenStartTime = scale.tweenStartTime = -1;
}

void ActionModuleTransform::FinishRevert() {
    position.FinishRevert();
    rotation.FinishRevert();
    scale.FinishRevert();
}

void ActionModuleTransform::InitSaveLoad() {
    ActionModule::InitSaveLoad();
    position.InitSaveLoad();
    rotation.InitSaveLoad();
    scale.InitSaveLoad();
}

void ActionModuleTransform::UninitSaveLoad() {
    ActionModule::UninitSaveLoad();
    position.UninitSaveLoad();
    rotation.UninitSaveLoad();
    scale.UninitSaveLoad();
}

void ActionModuleTransform::SetResuming(bool isResuming) {
    ActionModule::SetResuming(isResuming);
    position.SetResuming(isResuming);
    rotation.SetResuming(isResuming);
    scale.SetResuming(isResuming);
}

void ActionModuleTransform::SetDebugObject(GameObject& object) {
    debugGO = position.debugGO = rotation.debugGO = scale.debugGO = &object;
}

}  // namespace Framework::ActionModules
