/*
 * Joins the triggers of `DraggableActionBase` to what a carried thing does. The base calls the
 * virtual `Execute` or `Revert`, which sets `isOn` and hands the target to the module. Those that
 * take their time share one implementation in `DraggableTweenAction` and differ in the module that
 * `GetModule` returns.
 */
#pragma once

#include "rules/draggable/DraggableActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"
#include "rules/modules/ActionModuleTransformCurves.h"
#include "rules/modules/TweenActionParts.h"

// What a carried thing can do by itself, each through one action module. Disabled, they do nothing.

namespace Framework::Actions {

/// Only tells others.
class DraggableAction final : public DraggableActionBase {
public:
    // Sent after `isOn` has changed, and not while disabled.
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
    // Goes to the module with the current target; `isOn` doesn't change and `IsEnabled` isn't
    // asked.
    WIRED void SetAudioClip(AudioClip* clip) { control.SetAudioClip(GetTarget(), clip); }
    void OnStart() override;

private:
    // Ends the action when the sound is over; a looping sound is left running and stays
    // subscribed.
    void SoundEnded(AudioController* controller);
};

/// Smokes, drips or sparkles.
class DraggableActionParticleSystemControl final : public DraggableActionBase {
public:
    ActionModuleParticleSystemControl control;
    // Handed to the module on each `Execute` and `Revert`.
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    // Leaves `isOn` alone, so a tap toggle that was on will revert at the next tap.
    WIRED void Halt();
    WIRED void Clear() { control.Clear(); }
    void OnStart() override;
};

/// Base of those that take their time.
class DraggableTweenAction : public TweenActionOf<DraggableActionBase> {
public:
    void Execute() override;
    void Revert() override;
};

// Colours sprites; the shared part is the template, the triggers come from its base.
class DraggableActionSpriteTint final : public SpriteTintActionOf<DraggableTweenAction> {};

// Built the same way, for the transform.
class DraggableActionTransform final : public TransformActionOf<DraggableTweenAction> {};

/// Moves, turns and resizes itself along curves.
class DraggableActionTransformCurves final : public DraggableTweenAction {
public:
    ActionModuleTransformCurves curves;

protected:
    // The one thing that a tween action has to supply: `Execute` and `Revert` in the base call
    // whatever module comes back.
    ActionModule& GetModule() override { return curves; }
};

// Moves: `offset` belongs to being switched on, `origin` to being switched off.
class DraggableActionTransformPosition final : public DraggableTweenAction {
public:
    ActionModuleTransformPosition position;

    // Only stores the value; it doesn't start a movement.
    WIRED void SetExecuteValue(Vector2 value) { position.offset = value; }
    WIRED void SetRevertValue(Vector2 value) { position.origin = value; }

protected:
    ActionModule& GetModule() override { return position; }
};

// Turns, with one number for each of the two states.
class DraggableActionTransformRotation final : public DraggableTweenAction {
public:
    ActionModuleTransformRotation rotation;

    WIRED void SetExecuteValue(float degrees) { rotation.rotation = degrees; }
    WIRED void SetRevertValue(float degrees) { rotation.origin = degrees; }

protected:
    ActionModule& GetModule() override { return rotation; }
};

// Resizes, with a value for each axis.
class DraggableActionTransformScale final : public DraggableTweenAction {
public:
    ActionModuleTransformScale scale;

    // For events that carry one number: 2 becomes (2, 2) and goes on to the overload below, so
    // both axes grow alike.
    WIRED void SetExecuteValue(float value) { SetExecuteValue(Vector2(value, value)); }
    WIRED void SetExecuteValue(Vector2 value) { scale.scale = value; }
    WIRED void SetRevertValue(float value) { SetRevertValue(Vector2(value, value)); }
    WIRED void SetRevertValue(Vector2 value) { scale.origin = value; }

protected:
    ActionModule& GetModule() override { return scale; }
};

}  // namespace Framework::Actions
