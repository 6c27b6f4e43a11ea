#include "ambience/NightSound.h"

#include "lighting/FlatLightController.h"

namespace Framework::Custom {

void NightSound::OnLightChange(Color) {
    auto* source = GetComponent<AudioSource>();
    if (!source) return;
    const float volume = GetManager()->GetShare(day, night);
    if (source->GetVolume() != volume) source->SetVolume(volume);
    if (volume == 0)
        source->Stop();
    else if (!source->IsPlaying())
        source->Play();
}

}  // namespace Framework::Custom
