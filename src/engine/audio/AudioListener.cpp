#include "engine/audio/AudioListener.h"

#include "engine/audio/AudioSystem.h"
#include "engine/math/Numbers.h"

namespace Engine {

float AudioListener::GetVolume() { return World::Get().GetSystem<AudioSystem>().volume; }
void AudioListener::SetVolume(float volume) { World::Get().GetSystem<AudioSystem>().volume = Clamp01(volume); }

void AudioListener::OnEnable() { World::Get().GetSystem<AudioSystem>().AddListener(*this); }
void AudioListener::OnDisable() { World::Get().GetSystem<AudioSystem>().RemoveListener(*this); }

void AudioListener::OnPause(bool isPaused) { World::Get().GetSystem<AudioSystem>().SetPaused(isPaused); }

}  // namespace Engine
