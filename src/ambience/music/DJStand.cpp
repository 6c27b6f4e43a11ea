#include "ambience/music/DJStand.h"

namespace Framework::Custom {

void DJStand::OnStart() {
    if (clickable) clickable->onPointerTap.Add(this, &DJStand::Clickable_onPointerTap);
    if (audioController) audioController->OnSoundStop.Add(this, &DJStand::AudioController_OnSoundStop);
    TryStartingDance();
}

void DJStand::Clickable_onPointerTap(UpInputData) {
    if (!audioController || audioClips.empty()) return;
    if (isOn) {
        audioController->StopSound();
        // Saves may hold any number.
        const size_t next = static_cast<size_t>(currentClipIndex) + 1;
        if (next >= audioClips.size()) return SwitchOff();
        currentClipIndex = static_cast<int32_t>(next);
    } else {
        isOn = true;
        TryStartingDance();
        currentClipIndex = 0;
    }
    audioController->SetAudioClip(audioClips[currentClipIndex].Get());
    audioController->StartSound();
}

void DJStand::SwitchOff() {
    if (!isOn) return;
    isOn = false;
    if (audioController && audioController->isOn) audioController->StopSound();
    StopDancing();
    currentClipIndex = 0;
}

void DJStand::TryStartingDance() {
    if (!isOn) return;
    if (characterDanceMoves) characterDanceMoves->StartDancing();
    if (audioController)
        audioController->OnLoudnessReachedInterval.Add(this, &DJStand::AudioController_OnLoudnessReachedInterval);
}

void DJStand::StopDancing() {
    AudioController_OnSoundStop();
    if (audioController)
        audioController->OnLoudnessReachedInterval.Remove(this, &DJStand::AudioController_OnLoudnessReachedInterval);
}

void DJStand::AudioController_OnSoundStop() {
    if (characterDanceMoves) characterDanceMoves->StopDancing();
}

void DJStand::AudioController_OnLoudnessReachedInterval(int intervalIndex) {
    if (characterDanceMoves) characterDanceMoves->PlayMoveByIndex(intervalIndex);
}

}  // namespace Framework::Custom
