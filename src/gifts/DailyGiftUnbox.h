#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/ui/Image.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A parcel that opens over the whole screen and shows what was in it. Its animation calls the operations below.
class DailyGiftUnbox : public Behaviour {
public:
    Event<> OnAnimationComplete;
    Ref<Image> box;
    /// What was in it: a single look, or several.
    Ref<Image> icon;
    std::vector<Ref<Image>> icons;
    std::vector<Ref<AudioClip>> sounds;
    /// How many things come out. Sounds with a higher number are left out.
    UNSAVED int32_t bought = 0;

    WIRED void PlaySounds(int32_t index);
    WIRED void PlaySounds2(int32_t index);
    /// The object itself stays a little longer, for what is still in the air.
    WIRED void CompleteAnimation();

    void OnCreate() override;
    void OnStart() override;

private:
    void Play(const Ref<AudioSource>& source, int32_t index) const;

    Ref<AudioSource> _audioSource, _audioSource2;
};

}  // namespace Framework::Custom
