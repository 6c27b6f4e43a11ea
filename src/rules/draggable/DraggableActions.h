#pragma once

#include "rules/draggable/DraggableActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"
#include "rules/modules/ActionModuleSpriteTint.h"
#include "rules/modules/ActionModuleTransform.h"
#include "rules/modules/ActionModuleTransformCurves.h"

// What a carried thing can do by itself, each through one action module. Disabled, they do nothing.

namespace Framework::Actions {

/// Only tells others.
class DraggableAction final : public DraggableActionBase {
public:
    FrameworkEvent Executed, Reverted;

    void Execute() override;
    void Revert() override;
};

/// Sounds.
class DraggableActionAudioControl final : public DraggableActionBase {
public:
    ActionModuleAudioControl control;

    void Execute() override;
    void Revert() override;
    WIRED void SetAudioClip(AudioClip* clip) { control.SetAudioClip(GetTarget(), clip); }
    void OnStart() override;

private:
    void SoundEnded(AudioController* controller);
};

/// Smokes, drips or sparkles.
class DraggableActionParticleSystemControl final : public DraggableActionBase {
public:
    ActionModuleParticleSystemControl control;
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    WIRED void Halt();
    WIRED void Clear() { control.Clear(); }
    void OnStart() override;
};

/// Base of those that take their time.
class DraggableTweenAction : public DraggableActionBase {
public:
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    WIRED void Halt(bool finish);
    /// The next run, from its start to its end, is silent.
    WIRED void NoEventsNextRound() { GetModule().noEventsNextRound = true; }
    WIRED void SetDuration(float duration) { property.duration = duration; }
    WIRED void SetRandomDuration(float min, float max) { property.SetRandomDuration(min, max); }
    void SetProperties(const ActionBasicProperty& newProperty) { property = newProperty; }

    void OnCreate() override;
    void OnDestroy() override;

protected:
    virtual ActionModule& GetModule() = 0;
};

/// Changes its colours.
class DraggableActionSpriteTint final : public DraggableTweenAction {
public:
    ActionModuleSpriteTint tint;

    WIRED void SetExecuteColor(Color color) { tint.executeValue = color; }
    WIRED void SetRevertColor(Color color) { tint.revertValue = color; }

protected:
    ActionModule& GetModule() override { return tint; }
};

/// Moves, turns and resizes itself.
class DraggableActionTransform final : public DraggableTweenAction {
public:
    ActionModuleTransform m_transform;

    WIRED void SetExecutePositionValue(Vector2 value) { m_transform.position.offset = value; }
    WIRED void SetRevertPositionValue(Vector2 value) { m_transform.position.origin = value; }
    WIRED void SetExecuteRotationValue(float degrees) { m_transform.rotation.rotation = degrees; }
    WIRED void SetRevertRotationValue(float degrees) { m_transform.rotation.origin = degrees; }
    WIRED void SetExecuteScaleValue(float scale) { SetExecuteScaleValue(Vector2(scale, scale)); }
    WIRED void SetExecuteScaleValue(Vector2 scale) { m_transform.scale.scale = scale; }
    WIRED void SetRevertScaleValue(float scale) { SetRevertScaleValue(Vector2(scale, scale)); }
    WIRED void SetRevertScaleValue(Vector2 scale) { m_transform.scale.origin = scale; }

protected:
    ActionModule& GetModule() override { return m_transform; }
};

/// The same along curves.
class DraggableActionTransformCurves final : public DraggableTweenAction {
public:
    ActionModuleTransformCurves curves;

protected:
    ActionModule& GetModule() override { return curves; }
};

class DraggableActionTransformPosition final : public DraggableTweenAction {
public:
    ActionModuleTransformPosition position;

    WIRED void SetExecuteValue(Vector2 value) { position.offset = value; }
    WIRED void SetRevertValue(Vector2 value) { position.origin = value; }

protected:
    ActionModule& GetModule() override { return position; }
};

class DraggableActionTransformRotation final : public DraggableTweenAction {
public:
    ActionModuleTransformRotation rotation;

    WIRED void SetExecuteValue(float degrees) { rotation.rotation = degrees; }
    WIRED void SetRevertValue(float degrees) { rotation.origin = degrees; }

protected:
    ActionModule& GetModule() override { return rotation; }
};

class DraggableActionTransformScale final : public DraggableTweenAction {
public:
    ActionModuleTransformScale scale;

    WIRED void SetExecuteValue(float value) { SetExecuteValue(Vector2(value, value)); }
    WIRED void SetExecuteValue(Vector2 value) { scale.scale = value; }
    WIRED void SetRevertValue(float value) { SetRevertValue(Vector2(value, value)); }
    WIRED void SetRevertValue(Vector2 value) { scale.origin = value; }

protected:
    ActionModule& GetModule() override { return scale; }
};

}  // namespace Framework::Actions
