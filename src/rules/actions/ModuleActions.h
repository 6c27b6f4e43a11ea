#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/ActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"
#include "rules/modules/ActionModuleGameObjectSwap.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"
#include "rules/modules/ActionModulePunch.h"
#include "rules/modules/ActionModuleTransformCurves.h"
#include "rules/modules/TweenActionParts.h"

// Actions that do their work through one action module: a door that turns, a lamp that shows its light. Designers wire
// them, and may change their values while the town plays. Disabled, they do nothing.

namespace Framework::Actions {

/// Base of those that take their time. A movement forward that the room's save has cut short goes on when the room is
/// entered again.
class TweenAction : public TweenActionOf<ActionBase> {
public:
    void Execute() override;
    void Revert() override;
};

/// Moves, turns and resizes its target. A door that is closing when its room is saved is closed at once, so that nobody
/// finds it half open.
class ActionTransform final : public TransformActionOf<TweenAction>, public IComeToRest {
public:
    void ComeToRest() override { m_transform.FinishRevert(); }
};

class ActionSpriteTint final : public SpriteTintActionOf<TweenAction> {};

/// Moves, turns and resizes its target along curves.
class ActionTransformCurves final : public TweenAction {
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

protected:
    ActionModule& GetModule() override { return curves; }

private:
    void SetValue(AnimationType type, Vector2 value);
    void SetValue(AnimationType type, float value);
};

/// Pushes its target.
class ActionTransformPunch final : public TweenAction {
public:
    ActionModulePunch m_punch;

    using TweenAction::Revert;
    /// Comes back at this speed from now on.
    WIRED void Revert(float revertSpeed);

protected:
    ActionModule& GetModule() override { return m_punch; }
};

/// Shakes its target.
class ActionTransformShake final : public TweenAction {
public:
    ActionModuleShake m_shake;

    using TweenAction::Revert;
    WIRED void Revert(float revertSpeed);

protected:
    ActionModule& GetModule() override { return m_shake; }
};

/// Plays a sound from where its target is. One that was playing when the room was left begins anew.
class ActionAudioControl final : public ActionBase {
public:
    ActionModuleAudioControl control;

    void Execute() override;
    void Revert() override;
    WIRED void SetAudioClip(AudioClip* clip) { control.SetAudioClip(target.Get(), clip); }
    WIRED void SetVolume(float volume, float duration) { control.SetVolume(target.Get(), volume, duration); }
    void OnStart() override;

private:
    void SoundEnded(AudioController* controller);
};

/// Starts and stops the particles of its target. Those that come only once leave it off again.
class ActionParticleSystemControl final : public ActionBase {
public:
    ActionModuleParticleSystemControl control;
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    WIRED void Halt();
    WIRED void Clear() { control.Clear(); }
    void OnStart() override;

private:
    bool IsSystemReady();
    /// Calls the counterpart once a system that comes only once is through.
    void CallWhenThrough(bool isDue, void (ActionParticleSystemControl::*counterpart)());
    void CallExecute() { Execute(); }
    void CallRevert() { Revert(); }

    bool executeOrRevertCalled = false;
};

/// Hides one object and shows another in its place.
class ActionGameObjectSwap final : public ActionBase {
public:
    ActionModuleGameObjectSwap actionModule;
    /// Fits the touch area of its own object to what is seen.
    bool updateColliders = false;
    bool updateOnStart = false;

    void Execute() override;
    void Revert() override;
    /// By what is to be seen; the switch stays as it is.
    WIRED void Toggle();
    void OnStart() override;

private:
    void RefitColliders();
};

/// Fits the touch area of a thing to its pictures. A warning where there is no thing.
void RefitDraggable(const Component& component);

}  // namespace Framework::Actions
