#pragma once

#include "phone/games/PhoneMiniGameBase.h"

namespace Framework::Custom {

class PhoneFruitSlicingItem;

/// Fruit flies up, and a finger slices it. Several in one stroke are worth more. What is worth nothing ends the game: a
/// smelly sock.
class PhoneFruitSlicing final : public PhoneMiniGameBase {
public:
    Ref<AudioClip> timeRunningOutSound, lastSecondsSound;
    /// With so many seconds left these sounds begin, one after the other; with 0 they never do.
    int32_t timeRunningOutTriggerTime = 0, lastSecondsTriggerTime = 0;
    /// Templates with a `PhoneFruitSlicingItem`.
    std::vector<Ref<GameObject>> itemsToInstantiate;
    /// Where they come from, below `gameTransform`: x between these two, and at this height.
    Vector2 itemssXOffsetLimits{-6, 6};
    float itemsYLocalPosition = 0;
    /// Seconds between two tries; three in ten throw something.
    Vector2 randomInstantiateFrequency{0.2f, 0.3f};

    void CalculateItemScore(const PhoneFruitSlicingItem& item);
    /// For what one stroke has sliced, by the scores of the items.
    void CalculateComboBonusScore(const std::vector<int32_t>& items);
    void RemoveItemFromInstantiatedItems(const GameObject& item);

    void OnStart() override;
    void StartGame() override;
    void StopGame() override;

private:
    void PlayingGame();
    void GameLost();
    void Spawn();

    std::vector<Ref<GameObject>> _instantiatedItems;
    Ref<AudioController> _timeRunningOutAudioController, _lastSecondsAudioController;
};

}  // namespace Framework::Custom
