/*
 * Writes the device's time into a text at a steady interval, and shows or hides that text.
 */
#include "ambience/DigitalClock.h"

#include "engine/device/Device.h"

namespace Framework::Custom {

void DigitalClock::StartUpdateTime() {
    // A second start, such as a wired one after `OnStart`, would otherwise add another series of
    // calls.
    if (!IsCallPending(&DigitalClock::UpdateTime))
        CallRepeatedly(&DigitalClock::UpdateTime, 1, static_cast<float>(updateTimeAfter));
}

void DigitalClock::UpdateTime() {
    if (clockText) clockText->SetText(Device::Get().GetTime().ToTimeText().substr(0, 5));
}

void DigitalClock::SetShown(bool isShown) {
    if (clockText) clockText->GetGameObject().SetActive(isShown);
}

void DigitalClock::ShowHideTime() {
    if (clockText) SetShown(!clockText->GetGameObject().IsActiveSelf());
}

}  // namespace Framework::Custom
