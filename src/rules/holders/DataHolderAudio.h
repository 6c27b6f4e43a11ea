#pragma once

#include "engine/audio/AudioClip.h"
#include "rules/holders/DataHolderBase.h"

namespace Framework::Actions {

class DataHolderAudio final : public DataHolderBase<Ref<AudioClip>> {
public:
    // They sound from where the holder is. `lockIt` changes nothing.
    WIRED void PlayAudio(AudioClip* clip, float volume, bool is3D, bool lockIt);
    /// Without handing the sound out.
    WIRED void Play(int32_t index, float volume, bool is3D, bool lockIt);
    WIRED void PlayNext(float volume, bool is3D, bool lockIt) { PlayAudio(GetValue(), volume, is3D, lockIt); }
    WIRED void PlayRandom(float volume, bool is3D, bool lockIt) { PlayAudio(GetRandomValue(), volume, is3D, lockIt); }
};

}  // namespace Framework::Actions
