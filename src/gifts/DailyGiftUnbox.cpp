#include "gifts/DailyGiftUnbox.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

constexpr float kSecondsAfterEnd = 3;

void DailyGiftUnbox::OnCreate() {
    const auto sources = GetGameObject().GetComponentsInChildren<AudioSource>(Include::Inactive);
    if (sources.empty()) return Debug::LogError(GetType().name + " needs an AdioSource to play sounds.", this);
    _audioSource = sources[0];
    if (sources.size() > 1) _audioSource2 = sources[1];
    for (const Ref<AudioSource>& source : Live(_audioSource, _audioSource2)) {
        source->SetLoop(false);
        source->playOnWake = false;
        source->Stop();
    }
}

void DailyGiftUnbox::OnStart() {
    if (icon) icon->SetNativeSize();
}

void DailyGiftUnbox::PlaySounds(int32_t index) {
    if (index <= bought) Play(_audioSource, index);
}
void DailyGiftUnbox::PlaySounds2(int32_t index) { Play(_audioSource2, index); }

void DailyGiftUnbox::Play(const Ref<AudioSource>& source, int32_t index) const {
    if (!source || index < 0 || index >= static_cast<int32_t>(sounds.size())) return;
    source->Stop();
    source->SetClip(sounds[index]);
    source->SetLoop(false);
    source->Play();
}

void DailyGiftUnbox::CompleteAnimation() {
    OnAnimationComplete();
    if (auto* image = GetComponent<Image>()) image->SetEnabled(false);
    Object::Destroy(&GetGameObject(), kSecondsAfterEnd);
}

}  // namespace Framework::Custom
