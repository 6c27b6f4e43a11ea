#pragma once

#include "framework/sound/SoundManager.h"
#include "parts/modules/RandomIntervalAudioModule.h"

namespace Framework::Custom {

class CharacterController;

/// Somebody sleeps and snores, each age in its own voice.
struct CharacterSnoringModule final : RandomIntervalAudioModule {
    void Setup(CharacterController& characterController);
    void PlaySound() override;

    SoundManager::SnoringSoundType GetSnoringSoundType() const;
    /// Any of that voice but the last, unless it has only one.
    AudioClip* GetRandomAudioClip(const SoundManager& soundManager) const;

private:
    Ref<CharacterController> _characterController;
};

/// Somebody sits on the toilet.
struct CharacterFartingModule final : RandomIntervalAudioModule {
    void Setup(CharacterController& characterController);
    void PlaySound() override;
};

}  // namespace Framework::Custom
