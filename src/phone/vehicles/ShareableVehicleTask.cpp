#include "phone/vehicles/ShareableVehicleTask.h"

#include "characters/drawer/MenuCharacter.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/SceneExtensions.h"
#include "menus/MenuManager.h"
#include "rooms/sharing/Shareable.h"

namespace Framework::Custom {

void ShareableVehicleTask::OnCreate() {
    ShareableVehicleTaskBase::OnCreate();
    if (!IsInEntrance()) return;
    roomManager->OnRoomLoaded.Add(this, &ShareableVehicleTask::RoomManager_OnRoomLoaded);
    roomManager->OnRoomBeforeSave.Add(this, &ShareableVehicleTask::RoomManager_OnRoomBeforeSave);
    // The street may have grown since it was parked behind its end.
    if (vehicleState == State::Start || vehicleState == State::Left) GetTransform().SetLocalX(GetInitialPosition());
}

void ShareableVehicleTask::OnStart() {
    DestroyDuplicateCharacters();
    if (auto* group = GetComponent<SortingGroup>()) group->SetSortingOrder(STREET_SORTING_ORDER);
    if (!IsTaskForCurrentGame() && vehicleState == State::Left) vehicleState = State::Start;
}

void ShareableVehicleTask::DestroyDuplicateCharacters() {
    const auto riders = GetGameObject().GetComponentsInChildren<Shareable>(Include::Inactive);
    std::vector<GameObject*> doubles;
    for (Shareable* other : FindComponentsIterator<Shareable>()) {
        if (other->ShareOptions != ShareableFlags::Character || !other->shareableTag) continue;
        const bool isDouble = std::any_of(riders.begin(), riders.end(), [&](const Shareable* rider) {
            return rider != other && rider->shareableTag == other->shareableTag;
        });
        const bool isRider = std::find(riders.begin(), riders.end(), other) != riders.end();
        if (isDouble && !isRider) doubles.push_back(&other->GetGameObject());
    }
    for (GameObject* other : doubles) Object::Destroy(other);
}

// Its life ------------------------------------------------------------------------------------------------------------

void ShareableVehicleTask::Execute(int32_t newGameId) {
    gameId = newGameId;
    DispatchOnExecuteStarted();
    switch (vehicleState) {
        case State::Start:
            return TransitionFromStartToExecute();
        case State::Wait:
            return TransitionFromWait();
        case State::Left:
        case State::Cancel:
            return TransitionFromLeftAndCancelToStart();
        case State::Execute:
        case State::LeaveForAnotherGame:
            return GoToEndPosition(gameId);
    }
    Debug::LogWarningCat(GetType().fullName, " Case not defined for state ", static_cast<int>(vehicleState));
}

void ShareableVehicleTask::TransitionFromStartToExecute() {
    MoveToInitialPosition();
    PlayEngineSound();
    PlayHornSound();
    StartMovingAnimation();
    if (auto* rigidbody = GetComponent<Rigidbody2D>()) rigidbody->SetSimulated(true);
    Drive(gotoPositionX).SetEase(Ease::SineOut).OnComplete(this, &ShareableVehicleTask::Tweener_ExecuteTaskComplete);
    vehicleState = State::Execute;
}

void ShareableVehicleTask::TransitionFromWait() {
    if (gameId != 0) return GoToEndPosition(gameId);
    SetupPhoneAfterLoad();
    vehicleState = State::Start;
    MoveToInitialPosition();
    Execute(gameId);
}

void ShareableVehicleTask::TransitionFromLeftAndCancelToStart() {
    vehicleState = State::Start;
    GetTransform().SetLocalPosition({GetInitialPosition(), GetTransform().GetLocalPosition().y, 0});
    Execute(gameId);
}

void ShareableVehicleTask::Tweener_ExecuteTaskComplete() {
    vehicleState = State::Wait;
    DispatchOnExecuteEnded();
    Stop(true);
    EndJsonTask();
    ShowNavigator();
}

void ShareableVehicleTask::StartLeaveTheSceneProcess() {
    CancelCalls(&ShareableVehicleTaskBase::LeaveScene);
    if (CloseDrawer())
        CallLater(&ShareableVehicleTaskBase::LeaveScene, WAIT_IF_CHAR_MENU_OPENED);
    else
        LeaveScene();
}

bool ShareableVehicleTask::CloseDrawer() {
    auto* menus = FindManager<MenuManager>();
    auto* drawer = menus ? Cast<MenuCharacter>(menus->GetMenuCharacter()) : nullptr;
    if (!drawer || !drawer->isOpen) return false;
    drawer->Hide(-1, true);
    return true;
}

void ShareableVehicleTask::GoToEndPosition(int32_t newGameId) {
    HideNavigator();
    gameId = newGameId;
    GoToEndPosition(true);
}

void ShareableVehicleTask::GoToEndPosition(bool tweenCamera) {
    const float end = GetFinalPosition();
    HideNavigator();
    bool isFollowed = false;
    if (vehicleState != State::Cancel) {
        vehicleState = IsTaskForCurrentGame() ? State::Left : State::LeaveForAnotherGame;
        isFollowed = tweenCamera && vehicleState == State::LeaveForAnotherGame;
    }
    PlayEngineSound();
    StartMovingAnimation();
    TweenVehicle(end);
    if (isFollowed) TweenCamera(end);
}

void ShareableVehicleTask::Tweener_GoToEndPositionComplete() {
    Stop(false);
    if (!IsTaskForCurrentGame() && vehicleState == State::LeaveForAnotherGame) {
        vehicleState = State::Start;
        AddTaskToJson();
    } else {
        EndJsonTask();
        DiscardSockets();
        vehicleState = IsTaskForCurrentGame() ? State::Left : State::Start;
        gameId = 0;
    }
    EndActiveTask();
    DispatchOnTaskEnded();
}

void ShareableVehicleTask::LeaveForApp() {
    const int32_t target = IsTaskForCurrentGame() || vehicleState == State::Cancel ? 0 : gameId;
    ShareableVehicleTask::Tweener_GoToEndPositionComplete();
    // Last of all: this app may be put aside and saved before the other one has answered.
    NavigateToApp(target);
}

void ShareableVehicleTask::Stop(bool playBrakesSound) {
    DispatchOnStopped();
    StopEngineSound();
    StopMovingAnimation();
    if (playBrakesSound) PlayBrakeskSound();
    StopVehicleTween();
}

void ShareableVehicleTask::End() {
    Stop(false);
    EndActiveTask();
}

void ShareableVehicleTask::Revert() {
    DispatchOnRevertStarted();
    PlayEngineSound();
    StartMovingAnimation();
    Drive(roomManager->GetCurrentRoom()->LeftLimit)
        .SetEase(Ease::Linear)
        .OnComplete(this, &ShareableVehicleTask::Tweener_RevertTaskComplete);
}

void ShareableVehicleTask::Tweener_RevertTaskComplete() {
    Stop(true);
    DispatchOnRevertEnded();
}

// Ways ----------------------------------------------------------------------------------------------------------------

void ShareableVehicleTask::StopInView() {
    if (const Camera* camera = Camera::GetMain()) gotoPositionX = camera->GetTransform().GetPosition().x;
}

void ShareableVehicleTask::StopVehicleTween() {
    taskTween.Kill();
    _isDrivingOut = false;
}

Tween ShareableVehicleTask::Drive(float gotoX) {
    StopVehicleTween();
    taskTween = TweenLocalX(GetTransform(), gotoX, 0).SetSpeed(VEHICLE_TWEEN_SPEED);
    return taskTween;
}

void ShareableVehicleTask::DriveOut(float gotoX) {
    Drive(gotoX).SetEase(Ease::SineIn).OnComplete(this, &ShareableVehicleTask::Tweener_GoToEndPositionComplete);
    _isDrivingOut = true;
}

void ShareableVehicleTask::TweenVehicle(float gotoX) {
    roomManager->GetGameCameraController().MoveCamera(GetTransform().GetPosition().x);
    DriveOut(gotoX);
}

// Saves ---------------------------------------------------------------------------------------------------------------

/// One that has just set out would wait where nobody looks for it.
void ShareableVehicleTask::ComeIntoView() {
    const Room& room = *roomManager->GetCurrentRoom();
    const Rect view = CalculateMainCameraBounds();
    const float half = CalculateBoundsFromRenderers(*this).width / 2;
    const float left = std::max(view.x, room.LeftLimit) + half;
    const float right = std::min(view.Max().x, room.RightLimit) - half;
    GetTransform().SetLocalX(std::max(std::min(GetTransform().GetLocalPosition().x, right), left));
}

void ShareableVehicleTask::RoomManager_OnRoomBeforeSave(Room*) {
    const bool isLeaving = _isDrivingOut && vehicleState != State::Cancel;
    if (isLeaving || vehicleState == State::LeaveForAnotherGame) {
        MoveToEndPosition();
        Tweener_GoToEndPositionComplete();
    } else if (vehicleState == State::Execute) {
        ComeIntoView();
        Tweener_ExecuteTaskComplete();
    } else if (vehicleState == State::Wait || vehicleState == State::Cancel) {
        DiscardSockets();
    }
}

void ShareableVehicleTask::RoomManager_OnRoomLoaded(Room*) {
    if (vehicleState == State::Wait) return ShowNavigator();
    // It had brought somebody from another app when the power went: nobody would see them again, whichever app is next.
    const auto isCalled = [&, name = GetTaskName()] {
        return phoneSystemManager->IsTaskUnderWay(name) || phoneSystemManager->IsTaskActiveInCurrentGame(name);
    };
    if (vehicleState == State::Start && phoneSystemManager && !isCalled()) DiscardSockets();
    if (vehicleState != State::Cancel) return;
    MoveToEndPosition();
    vehicleState = State::Left;
    DispatchOnTaskEnded();
    EndJsonTask();
    DiscardSockets();
    vehicleState = State::Start;
    gameId = 0;
    End();
}

}  // namespace Framework::Custom
