/*
 * Runs a journey from the tap to the arrival. `Navigate` moves the view away, locks menus and
 * fingers, starts the animation and schedules `TransferAndGoToRoom`. That collects the riders,
 * puts everything back through `EndTrip`, and then changes the room or opens the other app.
 * `_animationIsInProgress` spans the whole trip: it stops a second start, keeps the riders in
 * their seats, and tells a save that there is a journey to break off.
 */
#include "travel/NavigatorWithAnimation.h"

#include "characters/CharacterController.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Custom {

void NavigatorWithAnimation::OnStart() {
    RoomNavigator::OnStart();
    if (managerRunner) {
        managerRunner->FillManager(_menuManager);
        managerRunner->FillManager(_appManager);
    }
    if (inputManager) inputManager->ToggleInputs(true, true);
    if (!RoomManager) return;
    // The journey may show the view at another height, and `EndTrip` needs this one to bring it
    // back.
    _originalY = RoomManager->GetGameCameraController().GetWorldPosition().y;
    RoomManager->OnRoomBeforeSave.Add(this, &NavigatorWithAnimation::RoomManager_OnRoomBeforeSave);
}

void NavigatorWithAnimation::Clickable_onPointerDown(DownInputData) {
    // Stays off until `EndTrip`, which also starts the idle loop again.
    if (clickable) clickable->SetEnabled(false);
    KillTweens();
    PunchScale();
    Navigate();
}

// The journey ---------------------------------------------------------------------------------------------------------

void NavigatorWithAnimation::Navigate() {
    // A second start would schedule another arrival, and the riders would be sent twice.
    if (_animationIsInProgress || !RoomManager) return;
    _animationIsInProgress = true;
    MenuManager::PutDrawerAway();
    RoomManager->GetGameCameraController().FreeMoveCamera(animationCameraPosition.x, animationCameraPosition.y);
    StartRoutine(IE_PrepareRoomChange());
    if (inputManager) inputManager->ToggleInputs(false, true);
    if (_menuManager) {
        _menuManager->ChangeToDisabled();
        _menuManager->SetActiveBottomRightButtons(false);
    }
    if (travelAnimator) travelAnimator->Play("Start");
    CallLater(&NavigatorWithAnimation::TransferAndGoToRoom, TravelDurationConstant);
}

Routine NavigatorWithAnimation::IE_PrepareRoomChange() {
    if (inputManager) {
        // What the fingers hold is noted before they let go, so that it travels along with the
        // riders.
        for (IInput* input : inputManager->GetInputs()) AddToTransferList(input);
        inputManager->DropAllInputs();
    }
    co_await NextFrame{};
}

// For a room of this app, the room itself must exist. For a sibling app only its installation can
// be checked here, not whether it has the room.
bool NavigatorWithAnimation::CanArrive() const {
    if (!_appManager || _appManager->IsActiveGame(destinationGameId)) return RoomManager->RoomExists(roomName);
    return _appManager->IsAppInstalled(destinationGameId);
}

// The order matters: the riders are handed over before `EndTrip` clears the list, and the trip is
// over before the room is saved or the other app opens, so the view and menus are already back in
// place. If there is nowhere to arrive, `EndTrip` alone runs and the riders stay in their seats.
void NavigatorWithAnimation::TransferAndGoToRoom() {
    const bool canArrive = CanArrive();
    // What lies in the file of a room that nobody opens is never seen again.
    if (canArrive) TransferItems();
    EndTrip();
    if (!canArrive) return;
    if (!_appManager || _appManager->IsActiveGame(destinationGameId)) {
        RoomManager->SaveUnloadAndGoToRoom(RoomManager->FindRoom(roomName), roomPosition);
        return;
    }
    // The destination is written down before the other app is opened, as this one may not get to
    // run afterwards.
    if (saveManager) saveManager->SetGoToRoomInfo(roomName, roomPosition);
    _appManager->OpenApp(destinationGameId);
}

// Serves both the arrival and a journey broken off by a save, so it has to undo everything
// `Navigate` changed.
void NavigatorWithAnimation::EndTrip() {
    _animationIsInProgress = false;
    ClearItemsTransferList();
    if (clickable) clickable->SetEnabled(true);
    if (inputManager) inputManager->ToggleInputs(true, true);
    auto& view = RoomManager->GetGameCameraController();
    view.FreeMoveCamera(GetTransform().GetPosition().x, _originalY);
    view.MoveCamera(GetTransform().GetPosition().x);  // not beyond the room's end
    if (_menuManager) {
        _menuManager->SetActiveBottomRightButtons(true);
        _menuManager->ChangeToGamePlay();
    }
    // When a save ends the trip early, the arrival is still waiting and would otherwise move the
    // riders after all.
    CancelCalls();
    if (travelAnimator) travelAnimator->Play("Stop");
    BeginIdleLoop();
}

// A room saved in the middle of a journey is put back first. Nobody is sent then, as the list is
// emptied and the arrival cancelled.
void NavigatorWithAnimation::RoomManager_OnRoomBeforeSave(Rooms::Room*) {
    if (_animationIsInProgress) EndTrip();
}

// Looks at the whole hierarchy under a seat, so things in a rider's hands are kept as well as the
// rider.
bool NavigatorWithAnimation::IsKeeping(const Draggable& thing) const {
    return _animationIsInProgress && std::ranges::any_of(transferingSockets, [&](const Ref<Socket>& seat) {
               return seat && thing.GetTransform().IsBelow(seat->GetTransform());
           });
}

// Who comes along -----------------------------------------------------------------------------------------------------

void NavigatorWithAnimation::TransferItems() {
    for (const Ref<Socket>& seat : Live(transferingSockets)) {
        for (const Ref<SocketHandlerBase>& traveller : Live(seat->GetElements())) AddWithHands(*traveller);
    }
    // Set before the base class does its transfer, which comes after all riders are on the list.
    gotToRoomName = roomName;
    RoomNavigator::TransferItems();
    // The child may come back from the other app, and find everything as it was.
    if (!zone) return;
    zone->onDraggableEnter.Add(this, &NavigatorWithAnimation::Zone_onDraggableEnter);
    zone->onDraggableExit.Add(this, &NavigatorWithAnimation::Zone_onDraggableExit);
    zone->onDraggableDrag.Add(this, &NavigatorWithAnimation::Zone_onDraggableDrag);
}

// Goes through the hands first, then adds the traveller. If somebody holds a child who holds a
// toy, the list gets the toy, the child and then the carrier. Only the first thing in each hand is
// followed.
void NavigatorWithAnimation::AddWithHands(SocketHandlerBase& traveller) {
    if (const auto* person = traveller.GetComponent<CharacterController>())
        for (const Ref<Socket>& hand : Live(person->socketData.handLeft, person->socketData.handRight))
            if (hand->GetCount()) AddWithHands(*hand->ElementAt(0));
    // Without a `Draggable` the traveller itself is left out, though what it holds has been added
    // already.
    IInput* thing = traveller.GetComponent<Draggable>();
    // A finger may have held somebody in a seat.
    if (thing && std::ranges::find(savedInputs, thing, &Ref<IInput>::Get) == savedInputs.end())
        AddToTransferList(thing);
}

}  // namespace Framework::Custom
