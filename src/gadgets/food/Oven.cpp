#include "gadgets/food/Oven.h"

#include "framework/sound/AudioController.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

void Oven::OnStart() {
    _workingAc = ReserveSoundAt(*this, workingSound, true);
    _indicatorAc = ReserveSoundAt(*this, finnishedSound);
    if (toggleButton) {
        toggleButton->onPointerTap.Add(this, &Oven::ButtonTapped);
        if (ovenSocket) ovenSocket->onReceivedHandlerBase.Add(this, &Oven::StartCooking);
    } else if (doorClickable) {
        doorClickable->onPointerTap.Add(this, &Oven::DoorTapped);
    }
    if (_isOn) StopCooking();
}

void Oven::ButtonTapped(UpInputData) {
    if (_isOn)
        StopCooking();
    else if (DoorIsClosed())
        StartCooking();
}

void Oven::DoorTapped(UpInputData) {
    if (DoorIsClosed())
        StopCooking();
    else
        StartCooking();
    if (doorAnimator) doorAnimator->ExecuteRevert();
}

bool Oven::FoodItemInside() {
    foodItem = ovenSocket ? ovenSocket->GetComponentInChildren<FoodItem>(getInactiveFoodItems ? Include::Inactive
                                                                                              : Include::ActiveOnly)
                          : nullptr;
    return static_cast<bool>(foodItem);
}

void Oven::LeaveFood() {
    if (!foodItem) return;
    foodItem->OnCookingEnded.Remove(this, &Oven::NormalCookingEnd);
    foodItem->OnOvercooked.Remove(this, &Oven::OverCookingEnd);
}

void Oven::StartCooking() {
    LeaveFood();
    if (!FoodItemInside()) {
        FailedToBegin.Invoke();
        return OnFailedToBegin();
    }
    BeginCook.Invoke();
    OnBeginCook();
    if (!foodItem) return;  // whoever heard of it may have taken it
    _isOn = true;
    foodItem->StartCooking();
    if (_workingAc) _workingAc->Play();
    foodItem->OnCookingEnded.Add(this, &Oven::NormalCookingEnd);
    foodItem->OnOvercooked.Add(this, &Oven::OverCookingEnd);
}

void Oven::StopCooking() {
    LeaveFood();
    if (foodItem) foodItem->StopCooking();
    foodItem = nullptr;
    EndCook.Invoke();
    OnEndCook();
    _isOn = false;
    for (const Ref<AudioController>& sound : Live(_workingAc, _indicatorAc)) sound->Stop();
}

void Oven::NormalCookingEnd() {
    if (foodItem) foodItem->OnCookingEnded.Remove(this, &Oven::NormalCookingEnd);
    NormalCookEnded.Invoke();
    OnNormalCookEnded();
    Ring(finnishedSound.Get());
}

void Oven::OverCookingEnd() {
    if (foodItem) foodItem->OnOvercooked.Remove(this, &Oven::OverCookingEnd);
    OverCookEnded.Invoke();
    OnOverCookEnded();
    Ring(drasticFinnishedSound.Get());
}

void Oven::Ring(AudioClip* sound) {
    if (sound && _indicatorAc) _indicatorAc->Play(sound);
}

}  // namespace Framework::Custom
