/*
 * Plays clips through the SoundManager from the holder's transform; without a clip or a manager
 * nothing sounds.
 */
#include "rules/holders/DataHolderAudio.h"

#include "framework/sound/SoundManager.h"

namespace Framework::Actions {

void DataHolderAudio::PlayAudio(AudioClip* clip, float volume, bool is3D, bool) {
    auto* sounds = FindManager<SoundManager>();
    if (clip && sounds) sounds->Play(clip, volume, 0, false, is3D, &GetTransform());
}

// Reads the list directly, so `currentIndex` stays.
void DataHolderAudio::Play(int32_t index, float volume, bool is3D, bool lockIt) {
    if (IsInside(index)) PlayAudio(values[index].Get(), volume, is3D, lockIt);
}

}  // namespace Framework::Actions
