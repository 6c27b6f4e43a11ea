#pragma once

#include "framework/sound/AudioController.h"
#include "gadgets/food/FoodItem.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Cooks the food that lies in it, and rings when that is done. It works in one of two ways. With a button it starts as
/// soon as something is put in, and the button switches it. Without one its door does: closed it cooks, opened it stops.
///
/// It never stops by itself: who forgets the cake finds it burnt.
class Oven : public Behaviour {
public:
    Ref<Socket> ovenSocket;
    Ref<Clickable> toggleButton;
    /// Only listened to where there is no button.
    Ref<Clickable> doorClickable;
    /// Closed in its first state.
    Ref<Actions::ActionBaseAnimator> doorAnimator;
    Ref<AudioClip> workingSound, finnishedSound, drasticFinnishedSound;

    // Designers are told first.
    FrameworkEvent BeginCook, NormalCookEnded, OverCookEnded, EndCook, FailedToBegin;
    Event<> OnBeginCook, OnNormalCookEnded, OnOverCookEnded, OnEndCook, OnFailedToBegin;

    /// Also cooks what is switched off.
    bool getInactiveFoodItems = false;
    /// What it cooks at the moment.
    Ref<FoodItem> foodItem;

    WIRED void StartCooking();
    WIRED void StopCooking();
    /// Looks for something to cook.
    WIRED bool FoodItemInside();
    WIRED bool DoorIsClosed() const { return !doorAnimator || doorAnimator->GetCurrentIndex() < 1; }
    bool IsOn() const { return _isOn; }

    void OnStart() override;

private:
    void ButtonTapped(UpInputData);
    void DoorTapped(UpInputData);
    void NormalCookingEnd();
    void OverCookingEnd();
    void LeaveFood();
    void Ring(AudioClip* sound);

    /// Only to switch off what glowed when the room was left.
    SAVED bool _isOn = false;
    Ref<AudioController> _workingAc, _indicatorAc;
};

}  // namespace Framework::Custom
