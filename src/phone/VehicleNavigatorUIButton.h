#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/ui/Button.h"

namespace Framework::Custom {

class ShareableVehicleTask;
class ShareableVehicleTaskBase;

/// Two buttons that stand beside the street while a vehicle waits there: one sends it on to another app, or away; the
/// other one tells it that it isn't needed.
class VehicleNavigatorUIButton : public Behaviour {
public:
    Ref<Button> goToPhoneInstalledAppsScreenButton, cancelVehicleTaskButton;
    Ref<AudioClip> navigateSound, cancelSound;

    /// Only in the street. Without `showNavigation` the first button is seen, but can't be tapped.
    void Show(bool showNavigation);
    void Hide();

    void OnStart() override;

private:
    void Go();
    void Cancel();
    void VehicleArrived(ShareableVehicleTaskBase* vehicle);
    void VehicleEnded(ShareableVehicleTaskBase* vehicle);
    void ListenToEnd(ShareableVehicleTask& vehicle);
    static ShareableVehicleTask* FindWaitingVehicle();
};

}  // namespace Framework::Custom
