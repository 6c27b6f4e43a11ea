#include "rules/actions/ActionAudioControls.h"

namespace Framework::Actions {

void ActionAudioControls::OnStart() {
    ActionBase::OnStart();
    actionAudioControl.SetDebugObject(GetGameObject());
    for (AudioClipModule& entry : audioClipModules)
        if (!entry.target) entry.target = target;
    if (!IsOn()) return;
    // The one that was playing begins anew.
    audioModuleIndex = std::max(audioModuleIndex - 1, 0);
    Execute();
}

void ActionAudioControls::OnDestroy() {
    StopListening();
    ActionBase::OnDestroy();
}

void ActionAudioControls::StopListening() {
    if (auto* controller = actionAudioControl.GetAudioController()) controller->OnSoundEnd.RemoveOwner(this);
}

void ActionAudioControls::Execute() {
    if (!IsEnabled()) return;
    SetOn(true);
    StopListening();
    CancelCalls(&ActionAudioControls::AudioModuleDurationEndedInvoke);
    if (IsPastEnd()) ResetModuleIndex();
    if (audioClipModules.empty()) return;

    const AudioClipModule entry = audioClipModules[std::max(audioModuleIndex, 0)];
    Transform* place = entry.target ? entry.target.Get() : target.Get();
    actionAudioControl.loop = entry.loop;
    actionAudioControl.volume = entry.volume;
    actionAudioControl.lockController = lockControllers;
    actionAudioControl.is3D = is3D;
    actionAudioControl.SetAudioClip(place, entry.audioClip.Get());
    AudioController* controller = actionAudioControl.GetAudioController();
    if (controller) {
        // The controller is kept from entry to entry.
        controller->SetLoop(entry.loop);
        controller->SetVolume(entry.volume);
    }
    actionAudioControl.Execute(place);
    if (audioModuleIndex > 0) {
        ExecuteNextStarted.Invoke();
        OnExecuteNextStarted();
    } else {
        ExecuteAllStart.Invoke();
        OnExecuteAllStart();
    }

    if (entry.duration > 0) CallLater(&ActionAudioControls::AudioModuleDurationEndedInvoke, entry.duration);
    if (controller && entry.duration <= 0)
        controller->OnSoundEnd.Add(this, &ActionAudioControls::EntryEnded);
    else if (controller && entry.loop)
        controller->OnSoundEnd.Add(this, &ActionAudioControls::LoopEnded);
    audioModuleIndex = std::max(audioModuleIndex, 0) + 1;
    _isFinalSoundPlaying = IsPastEnd();
}

void ActionAudioControls::LoopEnded(AudioController*) { actionAudioControl.Execute(target.Get()); }

void ActionAudioControls::EntryEnded() {
    StopListening();
    SetOn(false);
    ExecuteNextEnded.Invoke();
    OnExecuteNextEnded();
    if (IsPastEnd()) {
        audioModuleIndex = 0;
        ExecutedAllEnd.Invoke();
        OnExecutedAllEnded();
    } else if (!_isFinalSoundPlaying && autoPlayNext) {
        Execute();
    }
}

void ActionAudioControls::Revert() {
    if (!IsEnabled()) return;
    SetOn(false);
    CancelCalls(&ActionAudioControls::AudioModuleDurationEndedInvoke);
    StopListening();
    actionAudioControl.Revert(target.Get());
    if (playNextSoundAfterRevert) Execute();
}

void ActionAudioControls::ResetModuleIndex() {
    audioModuleIndex = 0;
    _isFinalSoundPlaying = false;
}

void ActionAudioControls::SetIndex(int32_t value) {
    audioModuleIndex = std::clamp(value, 0, std::max(static_cast<int32_t>(audioClipModules.size()) - 1, 0));
}

AudioClip* ActionAudioControls::GetCurrentAudioClip() {
    return IsPastEnd() || audioModuleIndex < 0 ? nullptr : audioClipModules[audioModuleIndex].audioClip.Get();
}

}  // namespace Framework::Actions
