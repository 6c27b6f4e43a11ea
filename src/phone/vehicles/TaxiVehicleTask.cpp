#include "phone/vehicles/TaxiVehicleTask.h"

#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {

void TaxiVehicleTask::OnCreate() {
    ShareableVehicleTask::OnCreate();
    if (rearDoorAnimator) _doorClickable = rearDoorAnimator->GetComponent<Clickable>();
    VehicleSeats::ListenForBabies(*this, sockets);
}

void TaxiVehicleTask::Execute(int32_t newGameId) {
    StopInView();
    if (rearDoorAnimator && rearDoorAnimator->GetCurrentIndex() != 0) rearDoorAnimator->Revert();
    ShareableVehicleTask::Execute(newGameId);
}

void TaxiVehicleTask::Tweener_ExecuteTaskComplete() {
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    PlayClip(doorOpenSound);
    if (rearDoorAnimator) rearDoorAnimator->Execute();
    EnableRearDoorAndStockets();
}

void TaxiVehicleTask::LeaveScene() {
    if (rearDoorAnimator) rearDoorAnimator->Revert();
    PlayClip(doorCloseSound);
    DisableRearDoorAndSockets();
    SetupForLeavingScene();
    GoToEndPosition(true);
}

void TaxiVehicleTask::Tweener_GoToEndPositionComplete() { LeaveForApp(); }

void TaxiVehicleTask::DiscardSockets() { VehicleSeats::Empty(sockets); }

void TaxiVehicleTask::SetOpen(bool isOpen) {
    if (_doorClickable && _doorClickable->clickableCollider) _doorClickable->clickableCollider->SetEnabled(isOpen);
    VehicleSeats::SetOpen(sockets, isOpen);
}

}  // namespace Framework::Custom
