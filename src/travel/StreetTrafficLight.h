#pragma once

#include "engine/core/Routine.h"
#include "framework/sound/AudioController.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// The lights of a crossing. A tap on the button leads them to red, where they stay for a while, and back again. Until
/// then the button doesn't answer. Whoever comes back to the street finds them at rest.
class StreetTrafficLight : public Behaviour {
public:
    static constexpr int NR_OF_BLINKS = 2;
    static constexpr float BLINK_DURATION = 0.5f;  // seconds

    /// In their order: the first is lit at rest, the third one stops the cars.
    std::vector<Ref<GameObject>> lights;
    Ref<Clickable> crosswalkClickable;
    float redLightDuration = 5;
    Ref<AudioClip> blinkSound;

    void OnStart() override;

private:
    void CrosswalkClickable_onPointerTap();
    // The steps of a run. Each leads to the next one, with 1 towards red and with -1 back.
    Routine RepeatBlinkCurrentLight(int direction);
    Routine BlinkCurrentLightOnce(int direction);
    Routine ActivateCurrentLight();
    Routine StartMakingItGreen();

    void Show(bool isLit);
    void SetButtonEnabled(bool isEnabled);

    int _stateIndex = 0;  // whose turn it is
    Ref<AudioController> _blinkSound;
};

}  // namespace Framework::Custom
