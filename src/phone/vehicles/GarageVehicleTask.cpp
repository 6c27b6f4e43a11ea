#include "phone/vehicles/GarageVehicleTask.h"

#include "characters/CharacterController.h"
#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {

constexpr float kSecondsBeforeShutter = 1;  // it is nearly up when the car comes to it

void GarageVehicleTask::OnCreate() {
    ShareableVehicleTask::OnCreate();
    for (const auto& door : doorAnimators)
        if (auto* clickable = door ? door->GetComponent<Clickable>() : nullptr) _doorsClickables.push_back(clickable);
    if (IsInEntrance()) GetTransform().SetLocalY(DEFAULT_Y_POSITION_ON_STREET);
    EnableChairSocketColliders();
    VehicleSeats::ListenForBabies(*this, sockets);
    for (const Ref<Socket>& seat : Live(sockets)) {
        seat->onReceivedHandlerBase.Add(this, [](SocketBase*, SocketHandlerBase* item) {
            if (auto* character = item->GetComponent<CharacterController>()) character->FreezeLimbs();
        });
        seat->onRemovedHandlerBase.Add(this, [](SocketBase*, SocketHandlerBase* item) {
            if (auto* character = item->GetComponent<CharacterController>()) character->UnfreezeLimbs();
        });
    }
    MoveDoors(false);
}

// In and out ----------------------------------------------------------------------------------------------------------

void GarageVehicleTask::Execute(int32_t newGameId) {
    if (IsInEntrance()) {
        StopInView();
        if (GetTransform().GetLocalPosition().x < gotoPositionX)
            LookRight();
        else
            LookLeft();
    } else {
        LookLeft();
        GetTransform().SetLocalX(garageXStartPosition);
        gotoPositionX = garageXGoToPosition;
    }
    CloseDoors();
    ShareableVehicleTask::Execute(newGameId);
    if (!IsInEntrance() && vehicleState == State::Execute) taskTween.SetDelay(kSecondsBeforeShutter);
}

void GarageVehicleTask::Tweener_ExecuteTaskComplete() {
    EnableDoors();
    OpenDoors();
    EnableChairSocketColliders();
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    gameId = 0;
}

void GarageVehicleTask::StartLeaveTheSceneProcess() {
    if (IsInEntrance()) ShareableVehicleTask::StartLeaveTheSceneProcess();
}

void GarageVehicleTask::LeaveScene() {
    DisableChairSocketColliders();
    DisableDoors();
    CloseDoors();
    SetupForLeavingScene();
    GoToEndPosition(false);
}

void GarageVehicleTask::GoToEndPosition(bool) {
    HideNavigator();
    if (!IsTaskForCurrentGame() && vehicleState != State::Cancel) vehicleState = State::LeaveForAnotherGame;
    float end = garageXStartPosition;
    if (IsInEntrance()) {
        end = GetTransform().GetLocalScale().x < 0 ? GetInitialPosition() : GetFinalPosition();
    } else {
        CloseDoors();
        if (IsTaskForCurrentGame()) AddTaskToJson();
    }
    PlayEngineSound();
    StartMovingAnimation();
    DriveOut(end);
}

void GarageVehicleTask::Tweener_GoToEndPositionComplete() {
    if (IsInEntrance()) {
        DispatchOnExecuteEnded();
        return LeaveForApp();
    }
    Stop(false);
    DispatchOnExecuteEnded();
    // The street finds it among the vehicles that are on their way.
    if (IsTaskForCurrentGame()) return roomManager->SaveUnloadAndGoToEntrance();
    if (vehicleState == State::Cancel) return;
    vehicleState = State::LeaveForAnotherGame;
    AddTaskToJson();
    NavigateToApp(gameId);
}

// Doors and seats -----------------------------------------------------------------------------------------------------

void GarageVehicleTask::OpenDoors() {
    PlayClip(doorOpenSound);
    MoveDoors(true);
}
void GarageVehicleTask::CloseDoors() {
    PlayClip(doorCloseSound);
    MoveDoors(false);
}
void GarageVehicleTask::MoveDoors(bool open) {
    for (const auto& door : Live(doorAnimators)) {
        if (open)
            door->Execute();
        else
            door->Revert();
    }
}
void GarageVehicleTask::SetDoorsEnabled(bool enabled) {
    for (const Ref<Clickable>& door : Live(_doorsClickables)) door->SetEnabled(enabled);
}

void GarageVehicleTask::EnableChairSocketColliders() { VehicleSeats::SetOpen(sockets, true); }
void GarageVehicleTask::DisableChairSocketColliders() { VehicleSeats::SetOpen(sockets, false); }
void GarageVehicleTask::DiscardSockets() { VehicleSeats::Empty(sockets); }

}  // namespace Framework::Custom
