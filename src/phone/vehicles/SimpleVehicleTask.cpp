#include "phone/vehicles/SimpleVehicleTask.h"

#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {

void SimpleVehicleTask::OnCreate() {
    ShareableVehicleTask::OnCreate();
    for (const auto& door : doorAnimators)
        if (auto* clickable = door ? door->GetComponent<Clickable>() : nullptr) _doorClickables.push_back(clickable);
    if (vehicleState != State::Wait) DisableDoors();
    VehicleSeats::ListenForBabies(*this, sockets);
}

void SimpleVehicleTask::Execute(int32_t newGameId) {
    if (hasDefaultCharacter) {
        Socket* seat = sockets.empty() ? nullptr : sockets.front().Get();
        if (VehicleSeats::Seat(*this, seat, characterTag.Get())) seat->DisableAllElements();
    }
    StopInView();
    CloseDoors();
    ShareableVehicleTask::Execute(newGameId);
}

void SimpleVehicleTask::Tweener_ExecuteTaskComplete() {
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    PlayClip(doorOpenSound);
    OpenDoors();
    EnableDoors();
    VehicleSeats::SetOpen(sockets, true);
    for (const Ref<Socket>& seat : Live(sockets)) {
        seat->EnableAllElements();
        seat->onRemovedHandlerBase.Remove(this, &SimpleVehicleTask::ChairSocket_onRemovedHandlerBase);
        seat->onRemovedHandlerBase.Add(this, &SimpleVehicleTask::ChairSocket_onRemovedHandlerBase);
    }
}

void SimpleVehicleTask::ChairSocket_onRemovedHandlerBase() {
    for (const Ref<Socket>& seat : Live(sockets))
        seat->onRemovedHandlerBase.Remove(this, &SimpleVehicleTask::ChairSocket_onRemovedHandlerBase);
    if (vehicleState == State::Wait) EnableDoors();
}

void SimpleVehicleTask::LeaveScene() {
    DisableDoors();
    VehicleSeats::SetOpen(sockets, false);
    PlayClip(doorCloseSound);
    CloseDoors();
    SetupForLeavingScene();
    GoToEndPosition(false);
}

void SimpleVehicleTask::DiscardSockets() {
    for (const Ref<Socket>& seat : Live(sockets)) seat->SetEnabled(true);
    VehicleSeats::Empty(sockets);
}

void SimpleVehicleTask::OpenDoors() {
    for (const auto& door : Live(doorAnimators)) door->Execute();
}
void SimpleVehicleTask::CloseDoors() {
    for (const auto& door : Live(doorAnimators)) door->Revert();
}
void SimpleVehicleTask::SetDoorsEnabled(bool enabled) {
    for (const Ref<Clickable>& door : Live(_doorClickables))
        if (door->clickableCollider) door->clickableCollider->SetEnabled(enabled);
}

}  // namespace Framework::Custom
