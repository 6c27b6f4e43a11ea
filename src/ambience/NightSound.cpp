#include "ambience/NightSound.h"

#include "engine/audio/AudioSystem.h"
#include "engine/math/Numbers.h"
#include "lighting/FlatLightController.h"

namespace Framework::Custom {

static constexpr float kSecondsToCome = 1;

void NightSound::OnLightChange(Color) {
    auto* source = GetComponent<AudioSource>();
    if (!source) return;
    _share = GetManager()->GetShare(day, night);
    if (_share == 0) {
        source->Stop();
    } else if (!source->IsPlaying()) {
        _presence = 0;
        source->SetVolume(0);
        source->PlayFrom(Time::Real());
    }
}

void NightSound::OnUpdate() {
    auto* source = _share > 0 ? GetComponent<AudioSource>() : nullptr;
    if (!source) return;
    const float step = Time::UnscaledDelta() / kSecondsToCome;
    _presence = Clamp01(_presence + (makesWay && IsMusicPlayed() ? -step : step));
    source->SetVolume(_share * _presence);
}

bool NightSound::IsMusicPlayed() {
    return World::Get().GetSystem<AudioSystem>().IsAnyPlaying([](const AudioSource& other) {
        return other.GetClip()->IsMusic() && other.GetVolume() > 0 && !other.GetComponent<NightSound>();
    });
}

}  // namespace Framework::Custom
