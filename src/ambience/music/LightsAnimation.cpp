#include "ambience/music/LightsAnimation.h"

namespace Framework::Custom {

constexpr int kShows = 5, kAllLights = 3, kNoLights = 4;

void LightsAnimation::OnStart() {
    click = GetComponent<Clickable>();
    if (click) click->onPointerTap.Add(this, &LightsAnimation::LightsController);
}

void LightsAnimation::LightsController(UpInputData) {
    StopAllRoutines();
    ResetAnimation();
    if (disableOnTap && isOn) {
        isOn = false;
        if (currentAnimation == kAllLights) currentAnimation = -1;
        return;
    }
    currentAnimation = (currentAnimation + 1) % kShows;
    isOn = currentAnimation != kNoLights;
    if (currentAnimation == 0) StartLightAnimation1();
    if (currentAnimation == 1) StartLightAnimation2();
    if (currentAnimation == 2) StartLightAnimation3();
    if (currentAnimation == kAllLights) StartLightAnimation4();
}

void LightsAnimation::StartLightAnimation1() {
    isOn = true;
    StartRoutine(LightAnimation1());
}
void LightsAnimation::StartLightAnimation2() {
    isOn = true;
    StartRoutine(LightAnimation2());
}
void LightsAnimation::StartLightAnimation3() {
    isOn = true;
    StartRoutine(LightAnimation3());
}
void LightsAnimation::StartLightAnimation4() {
    isOn = true;
    ActivateAllLights();
}

/// A show that goes on afterwards finds its way from there.
void LightsAnimation::ComeToRest() {
    if (isOn) ActivateAllLights();
}

// Lights --------------------------------------------------------------------------------------------------------------

void LightsAnimation::SetAllLights(bool on) {
    for (const auto& light : Live(lightsList)) light->SetActive(on);
}

void LightsAnimation::SetLight(size_t index, bool on) {
    if (lightSound) lightSound->Execute();
    if (index < lightsList.size() && lightsList[index]) lightsList[index]->SetActive(on);
}

void LightsAnimation::SetEverySecondLight(size_t first, bool on) {
    for (size_t i = first; i < lightsList.size(); i += 2) SetLight(i, on);
}

// Shows ---------------------------------------------------------------------------------------------------------------

Routine LightsAnimation::LightAnimation1() {
    while (isOn) {
        if (lightsList.empty()) co_await NextFrame{};
        for (size_t i = 0; i < lightsList.size(); ++i) {
            SetLight(i, true);
            co_await Seconds{animation1Delay};
            if (i < lightsList.size() && lightsList[i]) lightsList[i]->SetActive(false);
            co_await Seconds{animation1Delay};
            if (i + 1 == lightsList.size()) onFirstAnimationEnded.Invoke();
        }
    }
}

Routine LightsAnimation::LightAnimation2() {
    while (isOn) {
        SetEverySecondLight(0, true);
        co_await Seconds{animation2Delay};
        SetEverySecondLight(0, false);
        SetEverySecondLight(1, true);
        co_await Seconds{animation2Delay};
        SetEverySecondLight(1, false);
    }
}

Routine LightsAnimation::LightAnimation3() {
    while (isOn) {
        for (const bool on : {true, false}) {
            for (size_t i = 0; i < lightsList.size(); ++i) {
                SetLight(i, on);
                co_await Seconds{animation3FirstDelay};
            }
            if (on) co_await Seconds{animation3SecondDelay};
        }
    }
}

}  // namespace Framework::Custom
