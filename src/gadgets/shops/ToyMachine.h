#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/common/SimpleSpawner.h"
#include "touch/Clickable.h"
#include "touch/sockets/SocketCustomDisplay.h"

namespace Framework::Custom {

/// Gives one present a day: a toy as long as it has any, then a sweet. After that its lever only wobbles until somebody
/// enters the room on another day. Days begin at midnight UTC.
class ToyMachine final : public Behaviour, public IComeToRest {
public:
    /// Holds the toys. It keeps only what comes back by itself, and can give each of them again.
    Ref<Sockets::SocketCustomDisplay> toySpawner;
    Ref<SimpleSpawner> candySpawner;
    /// The lever.
    Ref<Clickable> triggerButton;
    /// The lamps: there is a present, or there was one today.
    Ref<SpriteRenderer> greenSr, redSr;
    /// What tumbles about in the dome.
    Ref<Transform> balls;
    Ref<AudioClip> spawnSound, cantSpawnSound;

    WIRED void SetCanSpawn(bool canSpawn) { _canSpawn = canSpawn; }

    void OnStart() override;
    /// Starts after the toys' socket, which has taken them in by then.
    int GetHookOrder() const override { return 100; }
    /// The lever is up.
    void ComeToRest() override;

private:
    void TriggerButton_onPointerTap(UpInputData);
    static bool CheckPassedDay();
    void CheckActiveSpawner();
    void GivePresent();
    void ShowLamp();
    void TurnLever(float angle, float seconds);

    Ref<Sockets::Socket> _spawnerSocket;
    bool _toySpawnerActive = false;  // otherwise it gives sweets
    bool _canSpawn = false;
    Tween _turn;
};

}  // namespace Framework::Custom
