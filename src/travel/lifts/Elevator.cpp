#include "travel/lifts/Elevator.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "rooms/RoomManager.h"
#include "touch/Draggable.h"
#include "touch/sockets/SocketAutoDiscarder.h"

namespace Framework::Custom {

void Elevator::OnCreate() {
    if (intergameRoomTransferHandler)
        intergameRoomTransferHandler->OnShareableFound.Add(this,
                                                           &Elevator::IntergameRoomTransferHandler_OnShareableFound);
    _roomManager = FindManager<RoomManager>();
    if (_roomManager) {
        _roomManager->OnLoadingScreenHide.Add(this, &Elevator::ComeBack);
        _roomManager->OnRoomBeforeSave.Add(this, &Elevator::RoomManager_OnRoomBeforeSave);
    }
    if (blockerClickable) blockerClickable->SetActive(false);
    _cabinMovingAudioController = ReserveSoundAt(*this, cabinMovingSound, true);
    _doorsOpeningAudioController = ReserveSoundAt(*this, doorsOpeningSound);
    _arrivedAudioController = ReserveSoundAt(*this, arrivedSound);
}

void Elevator::OnStart() {
    if (_roomManager && _roomManager->GetCurrentRoom()) SetUpButtons(*_roomManager->GetCurrentRoom());
}

void Elevator::SetUpButtons(const Rooms::Room& room) {
    if (std::exchange(_hasButtons, true)) return;
    for (size_t i = 0; i < floorButtons.size(); ++i) {
        const FloorButton& button = floorButtons[i];
        const bool isHere = button.roomName == room.GetName();
        if (isHere) _currentFloorIndex = static_cast<int32_t>(i);
        if (button.clickable) {
            button.clickable->onPointerTap.Add(this, &Elevator::OnButtonTapped);
            button.clickable->GetGameObject().SetActive(!isHere);
        }
        (isHere ? button.ButtonDisabled : button.ButtonEnabled).Invoke();
    }
}

// Leaving -------------------------------------------------------------------------------------------------------------

void Elevator::OnButtonTapped(UpInputData data) {
    if (_ride != Ride::None) return;  // another finger was faster
    for (size_t i = 0; i < floorButtons.size(); ++i) {
        if (!floorButtons[i].clickable || data.target != floorButtons[i].clickable.Get()) continue;
        SetMoving(Ride::Leaving);
        CloseDoors().OnComplete(this, [this, index = static_cast<int>(i)] { HandleDoorsClosedRoom(index); });
        return;
    }
}

void Elevator::HandleDoorsClosedRoom(int floorButtonIndex) {
    const bool goesDown = floorButtonIndex < _currentFloorIndex;
    _awayHeight = goesDown ? cabinBottomYPos : cabinTopYPos;
    StartCabin(_awayHeight, goesDown ? StartedGoingDown : StartedGoingUp);
    _movement.OnComplete(this, [this, floorButtonIndex] { HandleCabinGoingMovementComplete(floorButtonIndex); });
}

void Elevator::HandleCabinGoingMovementComplete(int floorButtonIndex) {
    if (_cabinMovingAudioController) _cabinMovingAudioController->Stop();
    Stopped.Invoke();
    // Still covered, and its riders still in it: they are saved as they are.
    _ride = Ride::Gone;
    if (!_roomManager) return ComeBack();
    const FloorButton& floor = floorButtons[floorButtonIndex];
    Rooms::Room* room = _roomManager->FindRoom(floor.roomName);
    if (!room)
        _roomManager->SaveUnloadAndGoToRoom(floor.roomName, floor.startingPercentage);
    else if (!_roomManager->SaveUnloadAndGoToRoom(room, floor.startingPercentage))
        ComeBack();
}

void Elevator::ComeBack() {
    if (_ride != Ride::Gone) return;
    ComeFrom(_awayHeight);
}

/// The child goes elsewhere while the cabin moves: its riders get off on this floor.
void Elevator::RoomManager_OnRoomBeforeSave(Rooms::Room*) {
    if (_ride == Ride::None || _ride == Ride::Gone || !_roomManager->GetNextRoom()) return;
    for (const Ref<Transform>& part : Live(cabinTransform, leftDoorTransform, rightDoorTransform)) KillTweens(*part);
    if (cabinTransform) cabinTransform->SetLocalY(0);
    SetDoorsToOpenedState();
    SetMoving(Ride::None);
    if (SocketAutoDiscarder* discarder = FindDiscarder()) discarder->DiscardItems();
}

// Arriving ------------------------------------------------------------------------------------------------------------

void Elevator::IntergameRoomTransferHandler_OnShareableFound(GameObject* content) {
    auto* floor = content->GetComponent<Sharing::ElevatorShareable>();
    if (!floor) {
        Debug::LogWarning("This script needs an ElevatorShareable in order to function", this);
        return;
    }
    if (_roomManager && _roomManager->GetCurrentRoom()) SetUpButtons(*_roomManager->GetCurrentRoom());
    const int32_t last = std::exchange(floor->lastFloorIndex, _currentFloorIndex);
    if (last != _currentFloorIndex) return ComeFrom(last < _currentFloorIndex ? cabinBottomYPos : cabinTopYPos);
    if (cabinTransform) cabinTransform->SetLocalY(0);
    SetDoorsToOpenedState();
    SetMoving(Ride::None);
    Stopped.Invoke();
}

void Elevator::ComeFrom(float height) {
    if (cabinTransform) cabinTransform->SetLocalY(height);
    SetDoorsToClosedState();
    SetMoving(Ride::Coming);
    StartCabin(0, height < 0 ? StartedGoingUp : StartedGoingDown);
    _movement.OnComplete(this, &Elevator::HandleCabinComingMovementComplete);
}

void Elevator::HandleCabinComingMovementComplete() {
    if (_cabinMovingAudioController) _cabinMovingAudioController->Stop();
    if (_doorsOpeningAudioController) _doorsOpeningAudioController->Play();
    OpenDoors().OnComplete(this, &Elevator::HandleDoorsOpened);
    Stopped.Invoke();
}

void Elevator::HandleDoorsOpened() {
    if (_arrivedAudioController) _arrivedAudioController->Play();
    SetMoving(Ride::None);
}

// Its parts -----------------------------------------------------------------------------------------------------------

void Elevator::StartCabin(float height, const FrameworkEvent& started) {
    started.Invoke();
    Transform& cabin = cabinTransform ? *cabinTransform : GetTransform();
    _movement = TweenLocalY(cabin, height, 0).SetSpeed(cabinMovingSpeed);
    if (_cabinMovingAudioController) _cabinMovingAudioController->Play();
}

Tween Elevator::MoveDoors(float left, float right) {
    if (rightDoorTransform) TweenLocalX(*rightDoorTransform, right, 0).SetSpeed(doorsMovingSpeed);
    Transform& leaf = leftDoorTransform ? *leftDoorTransform : GetTransform();
    return TweenLocalX(leaf, left, 0).SetSpeed(doorsMovingSpeed);
}

void Elevator::SetDoors(float left, float right) {
    if (leftDoorTransform) leftDoorTransform->SetLocalX(left);
    if (rightDoorTransform) rightDoorTransform->SetLocalX(right);
}

/// The cabin's content may be another one than before.
SocketAutoDiscarder* Elevator::FindDiscarder() const {
    return cabinTransform ? cabinTransform->GetComponentInChildren<SocketAutoDiscarder>(Include::Inactive) : nullptr;
}

/// Between two floors nobody gets off, also when the tablet is put aside meanwhile.
void Elevator::SetMoving(Ride ride) {
    _ride = ride;
    if (blockerClickable) blockerClickable->SetActive(ride != Ride::None);
    if (SocketAutoDiscarder* discarder = FindDiscarder()) discarder->ShouldDiscard(ride == Ride::None);
}

bool Elevator::IsKeeping(const Draggable& thing) const {
    return _ride != Ride::None && cabinTransform && thing.GetTransform().IsBelow(*cabinTransform);
}

}  // namespace Framework::Custom
