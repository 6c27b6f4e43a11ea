#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A car of the garage. From there it is sent into the street or to another app, and in the street it waits for guests
/// like all others; but it leaves on the side that it looks to.
class GarageVehicleTask : public ShareableVehicleTask {
public:
    /// Of its own point, which is above its wheels.
    static constexpr float DEFAULT_Y_POSITION_ON_STREET = 1.961f;

    float garageXPositionOnStreet = 0;  // kept for saves
    // In the garage: beside the door, and on the lift.
    float garageXStartPosition = 0, garageXGoToPosition = 0;
    std::vector<std::string> garageStreetBundleIds;  // kept for saves
    std::vector<Ref<Actions::ActionBaseAnimator>> doorAnimators;
    std::vector<Ref<Socket>> sockets;
    Ref<AudioClip> doorOpenSound, doorCloseSound;

    void OverrideVehicleState(State newState) { vehicleState = newState; }
    // Whether people can be put in.
    void EnableChairSocketColliders();
    void DisableChairSocketColliders();
    void OpenDoors();
    void CloseDoors();
    // Whether fingers open and close them.
    void EnableDoors() { SetDoorsEnabled(true); }
    void DisableDoors() { SetDoorsEnabled(false); }
    void LookLeft() { GetTransform().SetLocalScale({-1, 1, 1}); }
    void LookRight() { GetTransform().SetLocalScale({1, 1, 1}); }

    void Execute(int32_t newGameId) override;
    void StartLeaveTheSceneProcess() override;
    void LeaveScene() override;
    void DiscardSockets() override;
    using ShareableVehicleTask::GoToEndPosition;
    void GoToEndPosition(bool tweenCamera) override;
    void OnCreate() override;

protected:
    void Tweener_ExecuteTaskComplete() override;
    void Tweener_GoToEndPositionComplete() override;

private:
    void SetDoorsEnabled(bool enabled);
    void MoveDoors(bool open);

    std::vector<Ref<Clickable>> _doorsClickables;
};

}  // namespace Framework::Custom
