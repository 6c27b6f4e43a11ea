/*
 * Leads the lights through a run as a chain of routines, each awaiting the next, with the present
 * light kept in one shared index. From 0, the first light blinks twice, the second once, and the
 * third stays lit for its time; then the same steps go back with -1. With half-second blinks and 5
 * seconds of red, the button is off for 3.5 + 5 + 3.5 = 12 seconds.
 */
#include "travel/StreetTrafficLight.h"

#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr int kStopLight = 2;

void StreetTrafficLight::OnStart() {
    _blinkSound = ReserveSoundAt(*this, blinkSound);
    if (crosswalkClickable)
        crosswalkClickable->onPointerTap.Add(this, &StreetTrafficLight::CrosswalkClickable_onPointerTap);
    // The street may have been left in the middle of a run.
    for (size_t i = 0; i < lights.size(); ++i)
        if (lights[i]) lights[i]->SetActive(i == 0);
    SetButtonEnabled(true);
}

void StreetTrafficLight::CrosswalkClickable_onPointerTap() {
    // Off before the run starts, as a second run would move the same index.
    SetButtonEnabled(false);
    StartRoutine(RepeatBlinkCurrentLight(1));
}

Routine StreetTrafficLight::RepeatBlinkCurrentLight(int direction) {
    Show(false);
    for (int i = 0; i < NR_OF_BLINKS; ++i) {
        co_await Seconds{BLINK_DURATION};
        Show(true);
        co_await Seconds{BLINK_DURATION};
        Show(false);
    }
    _stateIndex += direction;
    co_await BlinkCurrentLightOnce(direction >= 1 ? 1 : -1);
}

Routine StreetTrafficLight::BlinkCurrentLightOnce(int direction) {
    Show(false);
    co_await Seconds{BLINK_DURATION};
    Show(true);
    co_await Seconds{BLINK_DURATION};
    Show(false);
    _stateIndex += direction;
    co_await ActivateCurrentLight();
}

Routine StreetTrafficLight::ActivateCurrentLight() {
    co_await Seconds{BLINK_DURATION};
    Show(true);
    // The index tells the two ends of a run apart: at 2 the way back begins, at 0 the button
    // answers again.
    if (_stateIndex == kStopLight)
        co_await StartMakingItGreen();
    else
        SetButtonEnabled(true);
}

Routine StreetTrafficLight::StartMakingItGreen() {
    co_await Seconds{redLightDuration};
    co_await RepeatBlinkCurrentLight(-1);
}

void StreetTrafficLight::Show(bool isLit) {
    // An index without a light is passed over in the dark, and the run keeps its timing.
    if (_stateIndex < 0 || _stateIndex >= static_cast<int>(lights.size()) || !lights[size_t(_stateIndex)]) return;
    lights[size_t(_stateIndex)]->SetActive(isLit);
    if (isLit && _blinkSound) _blinkSound->Play();
}

void StreetTrafficLight::SetButtonEnabled(bool isEnabled) {
    if (crosswalkClickable && crosswalkClickable->clickableCollider)
        crosswalkClickable->clickableCollider->SetEnabled(isEnabled);
}

}  // namespace Framework::Custom
