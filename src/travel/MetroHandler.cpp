#include "travel/MetroHandler.h"

#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "framework/input/InputManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "rules/actions/BringBack.h"
#include "touch/Draggable.h"

namespace Framework::Custom {
namespace {

// Seconds on the board, the first two of them counted five at a time.
constexpr int32_t kUntilCalledTrainComes = 40;
constexpr int32_t kUntilSentTrainComes = 15;
constexpr int32_t kWithOpenDoors = 30;
constexpr int32_t kLargeStep = 5;
constexpr float kTimeToSeeTheChoice = 1;
constexpr int32_t kLastGameWithoutMetro = 2000;

}  // namespace

void MetroHandler::OnCreate() {
    _boardBoxCollider = GetComponent<BoxCollider2D>();
    if (_boardBoxCollider) _boardBoxCollider->SetEnabled(false);
    if (metroCome) metroCome->m_transform.OnExecuteEnd.Add(this, &MetroHandler::GoToStationExecuteEnd);
    if (metroLeave) metroLeave->curves.OnExecuteEnd.Add(this, &MetroHandler::LeaveStationExecuteEnd);
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    rooms->OnRoomLoaded.Add(this, &MetroHandler::OnRoomLoad);
    rooms->OnRoomBeforeSave.Add(this, &MetroHandler::OnRoomBeforeSave);
    rooms->OnBeforeReset.Add(this, &MetroHandler::OnRoomBeforeReset);
    // The child is back, and the other town was never there.
    rooms->OnSimpleUnfocusFocus.Add(this, &MetroHandler::GiveUpJourney);
}

void MetroHandler::OnStart() {
    const GameObject* board = metroStationStaticGuid.GetGameObject();
    _station = board ? board->GetComponent<MetroStationStatic>() : nullptr;
    if (!_station) return;
    _station->HideDoorPassword();  // as long as the board isn't lit
    if (clickable) clickable->onPointerTap.Add(this, &MetroHandler::CanvasTap);
    if (ticketMachineClickable)
        ticketMachineClickable->onPointerTap.Add(this, &MetroHandler::TicketMachineClickable_onPointerTap);
    if (_station->metroCanvas)
        _station->metroCanvas->OnDestinationChecked.Add(this, &MetroHandler::OnDestinationChecked);
    if (door) door->onPointerTap.Add(this, &MetroHandler::DoorPointerTap);
    if (ActionTransform* doors = GetDoorAction()) {
        doors->m_transform.OnExecuteEnd.Add(this, &MetroHandler::DoorExecuteEnd);
        doors->m_transform.OnRevertEnd.Add(this, &MetroHandler::DoorRevertEnd);
    }
}

// The station --------------------------------------------------------------------------------------------------------

void MetroHandler::TicketMachineClickable_onPointerTap() {
    if (_boardBoxCollider) _boardBoxCollider->SetEnabled(true);
    _station->ActivateMetroBoard();
    if (!_countdown.IsRunning()) _station->ShowDoorPassword();
}

void MetroHandler::CanvasTap() {
    // The towns share their rooms through the hub app.
    if (App::CoreAppConnectionHandler::MustAskForCoreApp()) return;
    if (_station->metroCanvas) _station->metroCanvas->EnableCanvas();
}

void MetroHandler::TapBehaviour() {
    if (_station && _station->metroCanvas) _station->metroCanvas->DisableCanvas();
}

void MetroHandler::OnDestinationChecked(int32_t gameId, const std::string& metroRoomName) {
    _checkedGameMetroRoomName = metroRoomName;
    _checkedGameId = gameId;
    goToApp = true;
    SetDoorsTouchable(false);
    SetTimer(kUntilCalledTrainComes, false, true);
    PlayAnnouncementSound();
    SetMapOpensAtTap(false);
    CallLater(&MetroHandler::TapBehaviour, kTimeToSeeTheChoice);
}

void MetroHandler::SetTimer(int32_t remainingTime, bool decrementOne, bool goToStation) {
    StopRoutine(_countdown);
    _remainingTime = remainingTime;
    _decrementOne = decrementOne;
    _goToStation = goToStation;
    _countdown = StartRoutine(StartTimer());
}

Routine MetroHandler::StartTimer() {
    if (!_station) co_await NextFrame{};
    if (!_station) co_return;
    _station->HideDoorPassword();
    _station->SetTimerText(std::to_string(_remainingTime));
    const int32_t step = _decrementOne ? 1 : kLargeStep;
    for (int32_t ticks = _remainingTime / step; ticks > 0 && !(_decrementOne && _leaveStation); --ticks) {
        _remainingTime -= step;
        _station->SetTimerText(std::to_string(_remainingTime));
        co_await Seconds{1};
    }
    _station->SetTimerText("");
    if (!_decrementOne && _goToStation) {
        GoToStation();
        co_return;
    }
    SetDoorsTouchable(false);
    if (ActionTransform* doors = GetDoorAction()) doors->Revert();
    if (_decrementOne && _station->metroBoard && _station->metroBoard->IsActiveSelf()) _station->ShowDoorPassword();
}

void MetroHandler::PlayAnnouncementSound() {
    if (announcementSound) announcementSound->Execute();
}

void MetroHandler::SetMapOpensAtTap(bool opens) {
    if (clickable) clickable->SetEnabled(opens);
}

// Doors --------------------------------------------------------------------------------------------------------------

void MetroHandler::DoorPointerTap() {
    SetDoorsTouchable(false);
    _leaveStation = true;
}

/// Those of the riders stay as they are.
void MetroHandler::SetDoorsTouchable(bool touchable) {
    const Transform* train = door ? door->GetTransform().GetParent() : nullptr;
    if (!train) return;
    for (BoxCollider2D* area : train->GetGameObject().GetComponentsInChildren<BoxCollider2D>(Include::Inactive))
        if (!area->GetComponentInParent<Draggable>(Include::Inactive)) area->SetEnabled(touchable);
}

/// The end of their closing would send the train off.
void MetroHandler::CloseDoorsSilently() {
    const Transform* train = door ? door->GetTransform().GetParent() : nullptr;
    if (!train) return;
    for (ActionTransform* leaf : train->GetGameObject().GetComponentsInChildren<ActionTransform>(Include::Inactive)) {
        if (leaf == metroCome.Get() || leaf->GetComponentInParent<Draggable>(Include::Inactive)) continue;
        leaf->NoEventsNextRound();
        leaf->Revert();
        leaf->Halt(true);
    }
}

// The train ----------------------------------------------------------------------------------------------------------

void MetroHandler::GoToStation() {
    if (metroCome) metroCome->Execute();
}
void MetroHandler::LeaveTheStation() {
    if (metroLeave) metroLeave->Execute();
}

void MetroHandler::GoToStationExecuteEnd() { SetTimer(kWithOpenDoors, true, false); }

void MetroHandler::LeaveStationExecuteEnd() {
    SetMapOpensAtTap(true);
    PutTrainAway();
    _leaveStation = false;
    if (goToApp)
        GoToApplication();
    else
        RemoveFromSocketAndMoveToCollider();  // nobody would reach them where it waits
}

void MetroHandler::PutTrainAway() {
    BringBack(metroLeave);
    BringBack(metroCome);
    if (metroCome) metroCome->GetTransform().SetLocalX(metroDefaultXPosition);
}

bool MetroHandler::IsKeeping(const Draggable& thing) const {
    return metroCome && thing.GetTransform().IsBelow(metroCome->GetTransform());
}

std::vector<Socket*> MetroHandler::GetSockets() const {
    std::vector<Socket*> sockets;
    const Transform* places = socketsParent ? socketsParent->GetChild(0) : nullptr;
    if (!places) return sockets;
    for (const Transform* place : places->GetChildren())
        if (auto* socket = place->GetComponent<Socket>()) sockets.push_back(socket);
    return sockets;
}

void MetroHandler::RemoveFromSocketAndMoveToCollider() {
    for (Socket* socket : GetSockets()) {
        std::vector<Ref<Draggable>> riders;
        for (int32_t i = 0; i < static_cast<int32_t>(socket->GetCount()); ++i)
            if (const auto* rider = socket->ElementAt(i)) riders.emplace_back(rider->GetComponent<Draggable>());
        for (const Ref<Draggable>& rider : Live(riders)) {
            if (!socket->TryToRemove(rider.Get(), true, false) || !rider) continue;
            if (placementCollider) placementCollider->HoldMe(&rider->GetGameObject());
            rider->GetTransform().SetLocalX(
                World::Get().random.Between(draggablePosAfterDiscard.x, draggablePosAfterDiscard.y));
            rider->BeginFall();
        }
    }
}

// Other towns --------------------------------------------------------------------------------------------------------

void MetroHandler::GoToApplication() {
    goToApp = false;
    auto* saves = FindManager<SaveManager>();
    const auto* apps = FindManager<AppManager>();
    if (!saves || !apps) return;
    if (auto* fingers = FindManager<InputManager>()) fingers->DropAllInputs();
    // Before the app opens: the room is saved then, and its riders stay in the train.
    const bool isTold = Guarded(this, "The other app stays closed", [&] {
        saves->SetMetroDestinationBundleId(apps->GetIdentifierFromGameId(_checkedGameId));
        saves->SetGoToRoomInfo(_checkedGameMetroRoomName, CONST_metroPercentigePosition);
    });
    if (isTold && apps->OpenApp(_checkedGameId)) return;
    // First of all, since the files may be lost: nobody stays in a train that doesn't leave.
    RemoveFromSocketAndMoveToCollider();
    GiveUpJourney();
}

/// Whether the train is under way to the town that was chosen.
bool MetroHandler::IsOnItsWay() const {
    auto* saves = FindManager<SaveManager>();
    const auto* apps = FindManager<AppManager>();
    return _checkedGameId > kLastGameWithoutMetro && saves && apps &&
           saves->GetMetroDestinationBundleId() == apps->GetIdentifierFromGameId(_checkedGameId);
}

/// The other app didn't open. Otherwise a train would arrive some day that nobody has sent.
void MetroHandler::GiveUpJourney() {
    if (!IsOnItsWay()) return;
    auto* saves = FindManager<SaveManager>();
    saves->SetMetroDestinationBundleId("");
    saves->SetGoToRoomInfo("", 0);
    RemoveFromSocketAndMoveToCollider();
}

void MetroHandler::OnRoomLoad(Rooms::Room*) {
    goToApp = false;  // the town that was chosen is not known any more
    CloseDoorsSilently();
    SetDoorsTouchable(false);
    PutTrainAway();
    auto* saves = FindManager<SaveManager>();
    const bool comesFromElsewhere =
        saves && saves->GetMetroDestinationBundleId() == Device::Get().GetPackage().identifier;
    SetMapOpensAtTap(!comesFromElsewhere);
    if (!comesFromElsewhere) return RemoveFromSocketAndMoveToCollider();
    SetTimer(kUntilSentTrainComes, false, true);
    saves->SetMetroDestinationBundleId("");
}

void MetroHandler::OnRoomBeforeSave(Rooms::Room*) {
    TapBehaviour();
    if (!IsOnItsWay()) RemoveFromSocketAndMoveToCollider();
}

void MetroHandler::OnRoomBeforeReset() {
    if (auto* saves = FindManager<SaveManager>()) saves->SetMetroDestinationBundleId("");
}

}  // namespace Framework::Custom
