#pragma once

#include "framework/sound/SoundManager.h"

namespace Framework::Core {

/// The sounds that belong to no single thing.
class SoundManagerData : public DataAsset {
public:
    Ref<AudioClip> gameStartSound;
    Ref<AudioClip> gameMainMusic;
    std::vector<SoundManager::DropData> dropSounds;
    std::vector<SoundManager::ConsumeData> consumingSounds;
    /// Anything that is taken into the hand.
    Ref<AudioClip> pickUpSound;
    Ref<AudioClip> dailyGiftPopup;
    Ref<AudioClip> dailyGiftReveal;
    Ref<AudioClip> dailyGiftCollect;
    std::vector<SoundManager::SnoreSoundData> snoringSounds;
    SoundManager::FartingSoundData fartingSound;
};

}  // namespace Framework::Core
