#pragma once

#include "engine/audio/AudioClip.h"
#include "parts/ParticleSystemEntity.h"

namespace Framework::Custom {

class PhoneFruitSlicing;

/// What flies through the fruit game.
class PhoneFruitSlicingItem final : public Behaviour {
public:
    /// How hard it is thrown.
    float minYForce = 55, maxYForce = 70;
    /// 0 ends the game.
    int32_t scoreValue = 1;
    Ref<AudioClip> sliceItemSound;
    /// Halves and drops: their systems stay when the item is gone.
    std::vector<Ref<ParticleSystemEntity>> sliceParticleSystemEntitys;

    /// False where that was done before.
    bool SliceItem();

    void OnCreate() override;

private:
    void HandlePlayingGame();

    Ref<PhoneFruitSlicing> _phoneFruitSlicing;
    bool _isSliced = false;
};

}  // namespace Framework::Custom
