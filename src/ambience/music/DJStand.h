#pragma once

#include "ambience/music/CharacterDanceMoves.h"
#include "ambience/music/LoudnessAudioControlBase.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Plays one track after another, a tap each, and is off after the last one. Those on the dance floor dance to it.
class DJStand final : public Behaviour {
public:
    Ref<Clickable> clickable;
    std::vector<Ref<AudioClip>> audioClips;
    Ref<LoudnessAudioControlBase> audioController;
    Ref<CharacterDanceMoves> characterDanceMoves;
    bool isOn = false;
    int32_t currentClipIndex = 0;

    /// Somebody else makes the music now. The next tap begins with the first track.
    WIRED void SwitchOff();
    void TryStartingDance();
    void StopDancing();

    void OnStart() override;

private:
    void Clickable_onPointerTap(UpInputData);
    void AudioController_OnSoundStop();
    void AudioController_OnLoudnessReachedInterval(int intervalIndex);
};

}  // namespace Framework::Custom
