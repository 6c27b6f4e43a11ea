#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/ActionBase.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Comes with a siren and two beacons to where the child looks. Its rear door leads to a stretcher; the seat beside the
/// driver's wheel can be taken once everybody has got out.
class AmbulanceVehicleTask : public ShareableVehicleTask {
public:
    Ref<Actions::ActionBase> frontDoorAnimator, rearDoorAnimator;
    Ref<Socket> chairSocket, sleepingSocket;
    /// All actions below it are switched over again and again.
    Ref<GameObject> beacons;
    Ref<AudioClip> doorOpenSound, doorCloseSound, beaconSound;

    void OpenDoors();
    void CloseDoors();

    void Execute(int32_t newGameId) override;
    void LeaveScene() override;
    void DiscardSockets() override;
    void OnCreate() override;
    void OnStart() override;

protected:
    void Tweener_ExecuteTaskComplete() override;
    void Tweener_GoToEndPositionComplete() override;

private:
    void RearDoorTapped();
    void SetDoorsEnabled(bool enabled);
    void StartBeacons();
    void PlayBeaconAnimations();
    void PlayBeaconSound();
    void StopBeaconSound();

    Ref<Clickable> _rearDoorClickable, _frontDoorClickable;
    std::vector<Ref<Actions::ActionBase>> _beaconAnimators;
    Ref<AudioController> _beaconAudioController;
};

}  // namespace Framework::Custom
