#include "rooms/navigation/RoomNavigator.h"

#include "engine/core/Guard.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/Tween.h"
#include "framework/core/Debug.h"
#include "rooms/RoomSaver.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Rooms {

// Set-up ------------------------------------------------------------------------------------------------------------

void RoomNavigator::OnCreate() {
    NavigatorBase::OnCreate();
    if (!managerRunner) return;
    if (!managerRunner->FillManager(RoomManager)) {
        Debug::LogError(GetType().name + " could not find room manager on " + GetName() + ". Find a framework dev!",
                        this);
        return;
    }
    currentRoom = RoomManager->GetCurrentRoom();
    managerRunner->FillManager(saveManager);
    managerRunner->FillManager(inputManager);
}

void RoomNavigator::OnStart() {
    clickable = GetComponent<Clickable>();
    zone = GetComponent<Zone>();
    if (clickable) clickable->onPointerDown.Add(this, &RoomNavigator::Clickable_onPointerDown);
    if (door) door->onPointerDown.Add(this, &RoomNavigator::Door_onPointerDown);
    if (zone) {
        zone->onDraggableEnter.Add(this, &RoomNavigator::Zone_onDraggableEnter);
        zone->onDraggableExit.Add(this, &RoomNavigator::Zone_onDraggableExit);
        zone->onDraggableDrag.Add(this, &RoomNavigator::Zone_onDraggableDrag);
    }
    if (goToRoom) gotToRoomName = goToRoom->GetName();
    if (RoomManager) RoomManager->OnSimpleUnfocusFocus.Add(this, &RoomNavigator::RoomManager_OnSimpleUnfocusFocus);
}

void RoomNavigator::UnhookZone() {
    if (!zone) return;
    zone->onDraggableEnter.RemoveOwner(this);
    zone->onDraggableExit.RemoveOwner(this);
    zone->onDraggableDrag.RemoveOwner(this);
}

void RoomNavigator::Clickable_onPointerDown(DownInputData) {
    KillTweens();
    PunchScale();
    LoadRoom();
}

void RoomNavigator::Door_onPointerDown(DownInputData data) {
    // It is opening already.
    if (!clickable || clickable->IsEnabled()) Clickable_onPointerDown(data);
}

void RoomNavigator::Zone_onDraggableEnter(ZoneEventData&, DraggableEventData& draggableData) {
    Draggable* draggable = draggableData.draggable.Get();
    if (!draggable || !draggable->WasDragged()) return;
    CallLater(&RoomNavigator::Navigate, 1);
    if (draggable->draggableRigidbody2D) draggable->draggableRigidbody2D->SetBodyType(BodyType::Dynamic);
}

void RoomNavigator::Zone_onDraggableExit(ZoneEventData&, DraggableEventData&) {
    if (clickable) clickable->SetEnabled(true);
    CancelLoadRoom();
}

void RoomNavigator::Zone_onDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (IsCallPending(&RoomNavigator::Navigate) || !zone || !zone->zoneCollider) return;
    if (zone->zoneCollider->ContainsPoint(draggableData.worldPointerPosition))
        Zone_onDraggableEnter(zoneData, draggableData);
}

void RoomNavigator::RoomManager_OnSimpleUnfocusFocus() {
    if (!clickable || clickable->IsEnabled()) return;
    clickable->SetEnabled(true);
    BeginIdleLoop();
}

void RoomNavigator::LoadRoom() {
    if (!GetGameObject().IsActiveInHierarchy()) return;
    if (clickable) clickable->SetEnabled(false);
    LoadRoom(clickDelayDuration);
}
void RoomNavigator::LoadRoom(float customDelay) {
    if (!GetGameObject().IsActiveInHierarchy()) return;
    CancelLoadRoom();
    CallLater(&RoomNavigator::Navigate, customDelay);
}
void RoomNavigator::CancelLoadRoom() { CancelCalls(&RoomNavigator::Navigate); }

void RoomNavigator::Navigate() {
    // The runner goes on when the door is gone with its room.
    if (managerRunner)
        managerRunner->StartRoutine(IE_PrepareRoomChange());
    else
        Debug::LogError("Could not start coroutine IE_PrepareRoomChange because there is no ManagerRunner!", this);
    if (clickable) clickable->SetEnabled(true);
}

Routine RoomNavigator::IE_PrepareRoomChange() {
    const Ref<RoomNavigator> self = this;
    if (inputManager) {
        for (IInput* input : inputManager->GetInputs()) AddToTransferList(input);
        inputManager->DropAllInputs();
    }
    co_await EndOfFrame{};
    if (self) GoToRoom();
}

void RoomNavigator::GoToRoom() {
    if (!goToRoom) {
        Debug::LogWarning(GetType().name + " " + GetName() + " room to load is null.", this);
        return;
    }
    gotToRoomName = goToRoom->GetName();  // others may have chosen it only now
    if (!savedInputs.empty() && goToRoom->menuPreset == MenuPreset::GamePlay) {
        RoomManager->OnRoomBeforeSave.RemoveOwner(this);
        RoomManager->OnRoomBeforeSave.Add(this, &RoomNavigator::RoomManager_OnBeforeSave);
    } else {
        ClearItemsTransferList();
    }
    if (currentRoom && currentRoom->RoomType != Room::RoomTypes::MainMenu) NavigationHasBeenMade = true;
    // What nobody takes along now must not be taken along later.
    if (!RoomManager->SaveUnloadAndGoToRoom(goToRoom.Get(), overrideRoomStartLocation ? startLocation : -1)) {
        RoomManager->OnRoomBeforeSave.RemoveOwner(this);
        ClearItemsTransferList();
    }
}

void RoomNavigator::RoomManager_OnBeforeSave(Room*) {
    RoomManager->OnRoomBeforeSave.RemoveOwner(this);
    // A room is also saved when the app is put aside: then everything stays here.
    if (RoomManager->GetNextRoom() && RoomManager->GetNextRoom() == goToRoom.Get()) {
        UnhookZone();
        TransferItems();
    }
    ClearItemsTransferList();
}

void RoomNavigator::TransferItems() {
    for (const Ref<IInput>& input : std::vector(savedInputs)) {
        auto* draggable = dynamic_cast<Draggable*>(input.Get());
        // A finger may have rested on a shoe that somebody wears: what can't be taken off stays on.
        if (draggable && currentRoom) GoToSpawnPoint::Send(*draggable, *currentRoom, gotToRoomName);
    }
}

void RoomNavigator::AddToTransferList(IInput* input) { savedInputs.push_back(input); }
void RoomNavigator::RemoveFromTransferList(IInput* input) {
    const auto found = std::find(savedInputs.begin(), savedInputs.end(), input);
    if (found != savedInputs.end()) savedInputs.erase(found);
}
void RoomNavigator::ClearItemsTransferList() { savedInputs.clear(); }

}  // namespace Framework::Core::Rooms
