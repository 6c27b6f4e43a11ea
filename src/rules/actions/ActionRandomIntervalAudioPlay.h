#pragma once

#include "parts/modules/RandomIntervalAudioModule.h"
#include "rules/ActionBase.h"

namespace Framework::Actions {

/// Plays a sound now and then while it is on.
class ActionRandomIntervalAudioPlay final : public ActionBase {
public:
    Custom::RandomIntervalAudioModule module;
    Ref<AudioClip> audioClip;

    void Execute() override {
        ActionBase::Execute();
        module.StartPlaying();
    }
    void Revert() override {
        ActionBase::Revert();
        module.StopPlaying();
    }
    void OnStart() override {
        ActionBase::OnStart();
        module.Setup(audioClip.Get(), target.Get());
        if (IsOn()) module.StartPlaying();
    }
};

}  // namespace Framework::Actions
