#pragma once

#include "rules/ActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"

namespace Framework::Actions {

/// Plays a list of sounds, one more at each `Execute`, or all in a row: the songs of a radio.
class ActionAudioControls final : public ActionBase {
public:
    struct RECORD AudioClipModule {
        Ref<AudioClip> audioClip;
        /// Where it sounds from; the action's target unless another is given.
        Ref<Transform> target;
        bool loop = false;
        float volume = 1;
        /// In seconds; until the sound ends when it is 0.
        float duration = 0;
    };

    ActionModuleAudioControl actionAudioControl;
    std::vector<AudioClipModule> audioClipModules;
    bool autoPlayNext = false;
    bool lockControllers = true;
    bool is3D = true;
    /// `Revert` goes on to the next one.
    bool playNextSoundAfterRevert = false;
    /// The one that comes next.
    int32_t audioModuleIndex = 0;
    // The first one of the list begins, or any other. One ends, and after the last one all have.
    FrameworkEvent ExecuteAllStart, ExecuteNextStarted, ExecuteNextEnded, ExecutedAllEnd;
    Event<> OnExecuteAllStart, OnExecuteNextStarted, OnExecuteNextEnded, OnExecutedAllEnded;

    void Execute() override;
    void Revert() override;
    WIRED void ResetModuleIndex();
    WIRED void CheckIfLastSoundPlaying() { _isFinalSoundPlaying = IsPastEnd(); }
    WIRED void SetAutoPlayValue(bool value) { autoPlayNext = value; }
    WIRED void SetVolume(float volume, float duration) { actionAudioControl.SetVolume(target.Get(), volume, duration); }
    WIRED void SetIndex(int32_t value);
    /// The one that comes next; none behind the last.
    WIRED AudioClip* GetCurrentAudioClip();

    void OnStart() override;
    void OnDestroy() override;

private:
    bool IsPastEnd() const { return audioModuleIndex >= static_cast<int32_t>(audioClipModules.size()); }
    /// Its own listeners at what is playing.
    void StopListening();
    void LoopEnded(AudioController*);
    WIRED void AudioModuleDurationEndedInvoke() { EntryEnded(); }
    void EntryEnded();

    SAVED bool _isFinalSoundPlaying = false;
};

}  // namespace Framework::Actions
