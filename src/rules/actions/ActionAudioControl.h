#pragma once

#include "rules/ActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"

namespace Framework::Actions {

/// Plays a sound from where its target is. One that was playing when the room was left begins anew.
class ActionAudioControl final : public ActionBase {
public:
    ActionModuleAudioControl control;

    void Execute() override;
    void Revert() override;
    WIRED void SetAudioClip(AudioClip* clip) { control.SetAudioClip(target.Get(), clip); }
    WIRED void SetVolume(float volume, float duration) { control.SetVolume(target.Get(), volume, duration); }
    void OnStart() override;
};

}  // namespace Framework::Actions
