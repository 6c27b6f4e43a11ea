#include "travel/lifts/GondolaLift.h"

#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "menus/MenuManager.h"
#include "online/games/AppManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {
namespace {

constexpr float kSecondsOfView = 10;

}  // namespace

void GondolaLift::OnStart() {
    _managerRunner = ManagerRunner::FindManagerRunner();
    if (_managerRunner) {
        _managerRunner->FillManager(_roomManager);
        _managerRunner->FillManager(_saveManager);
        _managerRunner->FillManager(_appManager);
    }
    if (_roomManager) {
        _roomManager->OnRoomBeforeSave.Add(this, &GondolaLift::RoomManager_OnRoomBeforeSave);
        _roomManager->OnLoadingScreenHide.Add(this, &GondolaLift::StayHere);
    }
    ResetCabin();
    _workingAudioController = ReserveSoundAt(*this, workingSoundAudioClip, true);
}

void GondolaLift::SetBlocking(bool isBlocking) {
    if (blockerClickable && blockerClickable->clickableCollider)
        blockerClickable->clickableCollider->SetEnabled(isBlocking);
}

void GondolaLift::OpenCabin() {
    if (doorAnimator) doorAnimator->Execute();
    SetBlocking(false);
}

void GondolaLift::ResetCabin() {
    OnReset.Invoke();
    KillTweens(GetTransform());
    GetTransform().SetLocalPosition({});
    GetTransform().SetLocalScale(Vector3::one);
    SetBlocking(false);
    Rooms::Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (room) room->enableVerticalSlide = false;
    if (!std::exchange(_isRiding, false)) return;
    if (_workingAudioController) _workingAudioController->Stop();
    if (!room) return;
    // The view comes down again: nobody could move it from up there.
    auto& view = _roomManager->GetGameCameraController();
    if (view.IsCameraTweening()) view.StopTweenCamera();
    view.FreeMoveCamera(view.GetWorldPosition().x, _heightBefore);
}

void GondolaLift::StartMovingFrontCabin() {
    if (_isRiding) return;
    _isRiding = true;
    SetBlocking(true);
    Transform& cabin = GetTransform();
    const Vector2 end = frontCabineEndLocalPosition;
    const Vector2 endInWorld = cabin.TransformPoint(end);
    TweenLocalX(cabin, end.x, animationDuration).SetEase(Ease::SineIn);
    TweenLocalY(cabin, end.y, animationDuration).SetEase(frontCabinMovementCurve);
    TweenScale(cabin, cabinEndScaleValue, animationDuration)
        .SetEase(frontCabinMovementCurve)
        .OnComplete(this, &GondolaLift::HandleTweenComplete);
    if (_workingAudioController) _workingAudioController->Play();
    if (!_roomManager || !_roomManager->GetCurrentRoom()) return;
    using View = Rooms::MainCameraController;
    View& view = _roomManager->GetGameCameraController();
    MenuManager::PutDrawerAway();
    _heightBefore = view.GetWorldPosition().y;
    view.MoveCamera(cabin.GetPosition().x, View::Events::Send);
    _roomManager->GetCurrentRoom()->enableVerticalSlide = true;
    _cameraTween = view.TweenCamera(endInWorld.x, endInWorld.y, View::Events::Send, kSecondsOfView)
                       .SetEase(frontCabinMovementCurve);
}

void GondolaLift::HandleTweenComplete() {
    if (_workingAudioController) _workingAudioController->Stop();
    _doNotDiscardCharacters = true;
    if (!_roomManager) return;
    if (!_appManager || _appManager->IsActiveGame(TARWICK_GAME_ID)) {
        if (Rooms::Room* room = _roomManager->FindRoom(goToRoomName)) {
            if (!_roomManager->SaveUnloadAndGoToRoom(room, 1)) StayHere();
        } else {
            _roomManager->SaveUnloadAndGoToRoom(goToRoomName, 1);
        }
        return;
    }
    if (_saveManager) _saveManager->SetGoToRoomNameJSON(goToRoomName);
    if (_appManager->OpenApp(TARWICK_GAME_ID)) return;
    // Nobody may find a request that was not answered.
    if (_saveManager) _saveManager->SetGoToRoomNameJSON("");
    StayHere();
}

void GondolaLift::StayHere() {
    if (!std::exchange(_doNotDiscardCharacters, false)) return;
    ResetCabin();
    LetRidersOut();
}

/// People and animals. What they wear and carry goes with them.
void GondolaLift::LetRidersOut() {
    for (auto* rider : GetGameObject().GetComponentsInChildren<DraggableSocketHandler>(Include::Inactive)) {
        const Socket* seat = rider->GetCurrentSocket();
        if (!seat || seat->GetComponentInParent<Draggable>(Include::Inactive)) continue;
        rider->DiscardFromCurrentSocket(true);
        rider->GetTransform().SetLocalScale(Vector3::one);
    }
}

void GondolaLift::RoomManager_OnRoomBeforeSave(Rooms::Room*) {
    ResetCabin();
    if (!_doNotDiscardCharacters) LetRidersOut();
}

bool GondolaLift::IsKeeping(const Draggable& thing) const {
    return _isRiding && thing.GetTransform().IsBelow(GetTransform());
}

}  // namespace Framework::Custom
