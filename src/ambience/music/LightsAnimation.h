#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A string of lights with shows to tap through: one light after another, every other one in turn, a wave, all, none.
/// No show goes on at the next visit: then all lights are on.
class LightsAnimation final : public Behaviour, public IComeToRest {
public:
    bool isOn = false;
    /// In the order of the show.
    std::vector<Ref<GameObject>> lightsList;
    /// Every second tap switches them off.
    bool disableOnTap = false;
    /// The show that came last: 0 to 2, 3 for all lights, 4 for none.
    int32_t currentAnimation = 0;
    /// At each light that is switched.
    Ref<Actions::ActionAudioControl> lightSound;
    // Seconds from one step to the next.
    float animation1Delay = 0.3f, animation2Delay = 0.5f, animation3FirstDelay = 0.3f;
    /// How long all lights of the wave are on.
    float animation3SecondDelay = 0.5f;
    /// The first show has come to its last light, and begins again.
    FrameworkEvent onFirstAnimationEnded;

    // Each begins its show beside what is running.
    WIRED void StartLightAnimation1();
    WIRED void StartLightAnimation2();
    WIRED void StartLightAnimation3();
    WIRED void StartLightAnimation4();
    WIRED void ActivateAllLights() { SetAllLights(true); }
    WIRED void ResetAnimation() { SetAllLights(false); }

    void OnStart() override;
    void ComeToRest() override;

private:
    /// The next show.
    void LightsController(UpInputData);
    void SetAllLights(bool on);
    void SetLight(size_t index, bool on);
    void SetEverySecondLight(size_t first, bool on);
    Routine LightAnimation1();
    Routine LightAnimation2();
    Routine LightAnimation3();

    Ref<Clickable> click;
};

}  // namespace Framework::Custom
