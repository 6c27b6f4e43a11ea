#include "phone/vehicles/AmbulanceVehicleTask.h"

#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {
namespace {

constexpr float kBeaconSeconds = 0.1f;
constexpr float kSirenVolume = 0.5f;

void ShutDoor(const Ref<Actions::ActionBase>& door) {
    if (door && door->IsOn()) door->Revert();
}

}  // namespace

void AmbulanceVehicleTask::OnCreate() {
    ShareableVehicleTask::OnCreate();
    if (rearDoorAnimator) _rearDoorClickable = rearDoorAnimator->GetComponent<Clickable>();
    if (frontDoorAnimator) _frontDoorClickable = frontDoorAnimator->GetComponent<Clickable>();
    if (_rearDoorClickable) _rearDoorClickable->onPointerTap.Add(this, &AmbulanceVehicleTask::RearDoorTapped);
    if (beacons)
        for (auto* beacon : beacons->GetComponentsInChildren<Actions::ActionBase>(Include::Inactive))
            _beaconAnimators.emplace_back(beacon);
    VehicleSeats::ListenForBabies(*this, {chairSocket, sleepingSocket});
}

void AmbulanceVehicleTask::OnStart() {
    ShareableVehicleTask::OnStart();
    if (vehicleState == State::Wait) StartBeacons();
}

// In and out ----------------------------------------------------------------------------------------------------------

void AmbulanceVehicleTask::Execute(int32_t newGameId) {
    VehicleSeats::SetInReach({chairSocket, sleepingSocket}, false);
    StopInView();
    roomManager->GetGameCameraController().MoveCamera(gotoPositionX);
    ShareableVehicleTask::Execute(newGameId);
    CloseDoors();
    PlayBeaconSound();
    StartBeacons();
}

void AmbulanceVehicleTask::Tweener_ExecuteTaskComplete() {
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    PlayClip(doorOpenSound);
    if (rearDoorAnimator) rearDoorAnimator->Execute();
    SetDoorsEnabled(true);
    StopBeaconSound();
}

void AmbulanceVehicleTask::LeaveScene() {
    SetDoorsEnabled(false);
    PlayClip(doorCloseSound);
    CloseDoors();
    StartBeacons();
    PlayBeaconSound();
    SetupForLeavingScene();
    GoToEndPosition(true);
}

void AmbulanceVehicleTask::Tweener_GoToEndPositionComplete() {
    StopBeaconSound();
    CancelCalls(&AmbulanceVehicleTask::PlayBeaconAnimations);
    LeaveForApp();
}

void AmbulanceVehicleTask::DiscardSockets() {
    VehicleSeats::SetInReach({chairSocket, sleepingSocket}, true);
    VehicleSeats::Empty({chairSocket, sleepingSocket});
}

// Doors ---------------------------------------------------------------------------------------------------------------

void AmbulanceVehicleTask::OpenDoors() {
    for (const auto& door : Live(rearDoorAnimator, frontDoorAnimator)) door->Execute();
}
void AmbulanceVehicleTask::CloseDoors() {
    ShutDoor(rearDoorAnimator);
    ShutDoor(frontDoorAnimator);
}

void AmbulanceVehicleTask::RearDoorTapped() {
    if (rearDoorAnimator->IsOn())
        rearDoorAnimator->Revert();
    else
        rearDoorAnimator->Execute();
}

void AmbulanceVehicleTask::SetDoorsEnabled(bool enabled) {
    for (const auto& door : Live(_rearDoorClickable, _frontDoorClickable))
        if (door->clickableCollider) door->clickableCollider->SetEnabled(enabled);
    VehicleSeats::SetInReach({sleepingSocket}, enabled);
}

// Beacons and siren ---------------------------------------------------------------------------------------------------

void AmbulanceVehicleTask::StartBeacons() {
    CallAnew(&AmbulanceVehicleTask::PlayBeaconAnimations, kBeaconSeconds, kBeaconSeconds);
}
void AmbulanceVehicleTask::PlayBeaconAnimations() {
    for (const auto& beacon : Live(_beaconAnimators)) beacon->ExecuteRevert();
}

void AmbulanceVehicleTask::PlayBeaconSound() {
    StopBeaconSound();
    _beaconAudioController = PlayClip(beaconSound, true, kSirenVolume);
}
void AmbulanceVehicleTask::StopBeaconSound() {
    if (_beaconAudioController) _beaconAudioController->Stop();
    _beaconAudioController = nullptr;
}

}  // namespace Framework::Custom
