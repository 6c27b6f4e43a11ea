#include "phone/vehicles/BusVehicleTask.h"

#include "framework/sound/SoundManager.h"
#include "menus/MenuManager.h"
#include "phone/vehicles/IStreetBusMap.h"
#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {

void BusVehicleTask::Execute(int32_t newGameId) {
    _calledFromStation = false;  // the stop says so once it is on its way
    MenuManager::PutDrawerAway();
    if (const auto* stop = World::Get().scenes.FindFirst<IStreetBusMap>())
        gotoPositionX = stop->GetXPosition();
    else
        StopInView();
    roomManager->GetGameCameraController().MoveCamera(gotoPositionX, MainCameraController::Events::Send);
    SetOpen(false);
    ShareableVehicleTask::Execute(newGameId);
}

void BusVehicleTask::Tweener_ExecuteTaskComplete() {
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    PlayClip(doorOpenSound);
    SetOpen(true);
    PlayIdleSound();
    if (!doorClickable) return;
    doorClickable->onPointerTap.Remove(this, &BusVehicleTask::DoorTapped);
    if (_calledFromStation) doorClickable->onPointerTap.Add(this, &BusVehicleTask::DoorTapped);
}

void BusVehicleTask::DoorTapped() {
    doorClickable->onPointerTap.Remove(this, &BusVehicleTask::DoorTapped);
    StartLeaveTheSceneProcess();
}

void BusVehicleTask::LeaveScene() {
    PlayLeaveSound();
    PlayClip(doorCloseSound);
    SetOpen(false);
    SetupForLeavingScene();
    GoToEndPosition(true);
}

void BusVehicleTask::Tweener_GoToEndPositionComplete() {
    StopEngine();
    LeaveForApp();
}

void BusVehicleTask::DiscardSockets() { VehicleSeats::Empty(GetSeats()); }

void BusVehicleTask::SetOpen(bool isOpen) {
    for (const auto& door : Live(frontDoorAnimators)) {
        if (door->IsOn() == isOpen) continue;
        if (isOpen)
            door->Execute();
        else
            door->Revert();
    }
    VehicleSeats::SetOpen(GetSeats(), isOpen);
    if (doorClickable && doorClickable->clickableCollider) doorClickable->clickableCollider->SetEnabled(isOpen);
}

void BusVehicleTask::PlayEngine(const Ref<AudioClip>& clip) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    if (!sounds) return;
    StopEngine();
    _arriveLeaveAudio = sounds->Play(clip.Get(), 1, 0, true, true, &GetTransform());
}
void BusVehicleTask::StopEngine() {
    if (_arriveLeaveAudio) _arriveLeaveAudio->Stop();
    _arriveLeaveAudio = nullptr;
}

}  // namespace Framework::Custom
