#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Stops where the child looks, and opens its rear door. It takes its guests along to another app.
class TaxiVehicleTask : public ShareableVehicleTask {
public:
    Ref<Actions::ActionBaseAnimator> rearDoorAnimator;
    std::vector<Ref<Socket>> sockets;
    Ref<AudioClip> doorOpenSound, doorCloseSound;

    void EnableRearDoorAndStockets() { SetOpen(true); }
    void DisableRearDoorAndSockets() { SetOpen(false); }

    void Execute(int32_t newGameId) override;
    void LeaveScene() override;
    void DiscardSockets() override;
    void OnCreate() override;

protected:
    void Tweener_ExecuteTaskComplete() override;
    void Tweener_GoToEndPositionComplete() override;

private:
    void SetOpen(bool isOpen);

    Ref<Clickable> _doorClickable;
};

}  // namespace Framework::Custom
