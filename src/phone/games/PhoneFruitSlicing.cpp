#include "phone/games/PhoneFruitSlicing.h"

#include "engine/core/Copy.h"
#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "phone/games/PhoneFruitSlicingItem.h"

namespace Framework::Custom {

constexpr float kFirstItemSeconds = 1;
constexpr int kItemPercent = 30;
constexpr float kItemTorque = 1.5f, kItemSidewaysForce = 8;
constexpr float kSecondsAfterLoss = 0.5f;

void PhoneFruitSlicing::OnStart() {
    PhoneMiniGameBase::OnStart();
    _timeRunningOutAudioController = AllocateAudioController(timeRunningOutSound, true);
    _lastSecondsAudioController = AllocateAudioController(lastSecondsSound, true);
    OnPlayingGame.Add(this, &PhoneFruitSlicing::PlayingGame);
}

void PhoneFruitSlicing::StartGame() {
    PhoneMiniGameBase::StartGame();
    const float period = World::Get().random.Between(randomInstantiateFrequency.x, randomInstantiateFrequency.y);
    CallAnew(&PhoneFruitSlicing::Spawn, kFirstItemSeconds, period);
}

void PhoneFruitSlicing::StopGame() {
    CancelCalls(&PhoneFruitSlicing::StopGame);
    PhoneMiniGameBase::StopGame();
    GameLost();
}

void PhoneFruitSlicing::PlayingGame() {
    const auto isPlaying = [](const Ref<AudioController>& sound) { return sound && sound->IsPlaying(); };
    const bool isLastPlaying = isPlaying(_lastSecondsAudioController);
    if (timeLeft < static_cast<float>(timeRunningOutTriggerTime) && !isLastPlaying &&
        !isPlaying(_timeRunningOutAudioController)) {
        PlayAudioController(_timeRunningOutAudioController);
    } else if (timeLeft < static_cast<float>(lastSecondsTriggerTime) && !isLastPlaying) {
        StopAudioController(_timeRunningOutAudioController);
        PlayAudioController(_lastSecondsAudioController);
    }
}

void PhoneFruitSlicing::GameLost() {
    StopAudioController(_timeRunningOutAudioController);
    StopAudioController(_lastSecondsAudioController);
    CancelCalls(&PhoneFruitSlicing::Spawn);
    for (const Ref<GameObject>& item : Live(std::exchange(_instantiatedItems, {}))) Object::Destroy(item.Get());
}

// Items ---------------------------------------------------------------------------------------------------------------

void PhoneFruitSlicing::Spawn() {
    Random& random = World::Get().random;
    if (itemsToInstantiate.empty()) return Debug::LogWarning("There are no items to instantiate", &GetGameObject());
    if (random.Integer(0, 100) >= kItemPercent) return;
    const GameObject* chosen = random.Pick(itemsToInstantiate).Get();
    if (!chosen || !gameTransform) return;
    const float x = random.Between(itemssXOffsetLimits.x, itemssXOffsetLimits.y);
    GameObject& item = Copy(*chosen, *gameTransform);
    item.GetTransform().SetLocalPosition({x, itemsYLocalPosition, 0});
    _instantiatedItems.push_back(&item);
    const auto* settings = item.GetComponent<PhoneFruitSlicingItem>();
    auto* body = item.GetComponent<Rigidbody2D>();
    if (!settings || !body) return;
    body->AddTorque(kItemTorque);
    body->AddForce(
        {x > 0 ? -kItemSidewaysForce : kItemSidewaysForce, random.Between(settings->minYForce, settings->maxYForce)});
}

void PhoneFruitSlicing::RemoveItemFromInstantiatedItems(const GameObject& item) {
    std::erase_if(_instantiatedItems, [&](const Ref<GameObject>& other) { return other == &item; });
}

// Score ---------------------------------------------------------------------------------------------------------------

void PhoneFruitSlicing::CalculateItemScore(const PhoneFruitSlicingItem& item) {
    if (item.scoreValue != 0) return SetScore(GetScore() + item.scoreValue);
    GameLost();
    CallLater(&PhoneFruitSlicing::StopGame, kSecondsAfterLoss);
}

void PhoneFruitSlicing::CalculateComboBonusScore(const std::vector<int32_t>& items) {
    const auto count = static_cast<int32_t>(items.size());
    if (count < 2) return;
    const bool isAllGood = std::all_of(items.begin(), items.end(), [](int32_t value) { return value >= 1; });
    SetScore(GetScore() + (isAllGood ? count * (count - 1) : 0));
}

}  // namespace Framework::Custom
