#pragma once

#include "engine/core/Transform.h"
#include "lighting/FlatLightReceiver.h"

namespace Framework::Custom {

/// One of the cars that come down the road of an `ArcadeCarGame`, each in a colour of its own. It bumps into the
/// player's car once in a drive.
class CarBot : public Behaviour {
public:
    float distanceToDriveOnY = 1.856f;
    /// Seconds for that way.
    float duration = 0;

    /// On the road.
    bool IsUsed() const { return _isUsed; }

    WIRED void StartCar();
    /// It has arrived, and stays there until it is needed again.
    WIRED void ResetCar();
    WIRED void SetRandomCarColor();

    void OnStart() override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    void SetTouchable(bool isTouchable) const;

    SAVED Ref<FlatLightReceiver> _carFlatLightReceiver;
    bool _isUsed = false;
};

}  // namespace Framework::Custom
