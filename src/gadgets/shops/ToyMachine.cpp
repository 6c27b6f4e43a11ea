#include "gadgets/shops/ToyMachine.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {
namespace {

/// Remembers the day of the last present.
constexpr const char* kDayPreference = "toyspawnertimer";
constexpr int64_t kSecondsPerDay = 86400;
constexpr float kPull = -90, kSecondsToPull = 0.4f;
constexpr float kWobble = -30, kSecondsToWobble = 0.2f;
/// Where the spawner waits whose turn it isn't.
constexpr Vector3 kOutOfSight{0, 100, 0};

int32_t GetToday() { return static_cast<int32_t>(Device::Get().GetTime().ToUnixSeconds() / kSecondsPerDay); }

}  // namespace

void ToyMachine::OnStart() {
    if (triggerButton) triggerButton->onPointerTap.Add(this, &ToyMachine::TriggerButton_onPointerTap);
    if (toySpawner) _spawnerSocket = toySpawner->socket;
    _canSpawn = CheckPassedDay();
    ShowLamp();
    if (_canSpawn) CheckActiveSpawner();
}

bool ToyMachine::CheckPassedDay() {
    const int32_t last = Device::Get().GetPreferences().GetInt(kDayPreference);
    return last == 0 || GetToday() > last;
}

void ToyMachine::ShowLamp() {
    if (greenSr) greenSr->SetEnabled(_canSpawn);
    if (redSr) redSr->SetEnabled(!_canSpawn);
}

void ToyMachine::CheckActiveSpawner() {
    if (!_spawnerSocket) return;
    _toySpawnerActive = _spawnerSocket->GetCount() > 0;
    toySpawner->GetTransform().SetLocalPosition(_toySpawnerActive ? Vector3() : kOutOfSight);
    if (candySpawner) candySpawner->GetTransform().SetLocalPosition(_toySpawnerActive ? kOutOfSight : Vector3());
}

// The lever ----------------------------------------------------------------------------------------------------------

void ToyMachine::TriggerButton_onPointerTap(UpInputData) {
    if (!_canSpawn) {
        PlayEverywhere(cantSpawnSound);
        return TurnLever(kWobble, kSecondsToWobble);
    }
    CheckActiveSpawner();
    PlayEverywhere(spawnSound);
    TurnLever(kPull, kSecondsToPull);
    GivePresent();
    for (Transform* ball : balls ? balls->GetChildren() : std::vector<Transform*>())
        ShakeRotation(*ball, {0, 0, 90}, 0.5f);
    Device::Get().GetPreferences().SetInt(kDayPreference, GetToday());
    _canSpawn = false;
    ShowLamp();
}

void ToyMachine::GivePresent() {
    if (_toySpawnerActive && toySpawner->Spawn()) return;
    if (candySpawner) candySpawner->SpawnItem();
}

/// There and back.
void ToyMachine::TurnLever(float angle, float seconds) {
    _turn.Kill();
    _turn = TweenLocalRotation(triggerButton->GetTransform(), {0, 0, angle}, seconds).OnComplete(this, [this, seconds] {
        _turn = TweenLocalRotation(triggerButton->GetTransform(), {}, seconds);
    });
}

void ToyMachine::ComeToRest() {
    _turn.Kill();
    if (triggerButton) triggerButton->GetTransform().SetLocalAngle(0);
}

}  // namespace Framework::Custom
