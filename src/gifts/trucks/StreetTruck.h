#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/tween/Tween.h"
#include "gifts/trucks/StreetTruckLoad.h"
#include "parts/DrivingMotion.h"

namespace Framework::Core {
class AudioController;
}

namespace Framework::Custom {

/// A delivery truck. The view goes to where it stops; it comes in from the left, throws its parcels into the street and
/// drives off to the right. Vehicles that are called meanwhile come after it. It is gone whenever the street is saved:
/// what it has not delivered comes with another one.
class StreetTruck : public Behaviour {
public:
    static constexpr float SPEED = 5;  // units a second

    float targetXPosition = 0;
    // Slides down a little; turn; shakes on the way.
    Ref<Transform> tWindow, tWheelFront, tWheelBack, tBody;
    /// Where the parcels stand.
    Ref<Transform> tBoxParent;
    Ref<AudioClip> truckHorn1, truckHorn2, truckBreak, truckEngine;
    /// Seconds before it comes.
    float delay = 0;

    void OnStart() override;
    void OnDestroy() override;

protected:
    /// The parcels that it comes with.
    virtual std::vector<StreetTruckLoad*> GetTruckLoads() = 0;
    /// Throws off what it has brought.
    virtual void Unload() = 0;

private:
    void LoadBoxes();
    void MoveCameraToArrivalPosition();
    void StartMoving();
    void StopMoving();
    void UnloadAndLeave();
    void MoveOutOfSceneAndDestroy();
    void LeaveRoad();
    Tween DriveTo(float x);
    void StopEngineSound(float fadeDuration);
    void PlayBreakSound();

    DrivingMotion _motion;
    Tween _cameraTween;
    Ref<AudioController> _engine;
};

}  // namespace Framework::Custom
