#include "phone/vehicles/ShareableVehicleTaskBase.h"

#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/sound/SoundManager.h"
#include "phone/PhoneUI.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "rooms/saving/SaveManager.h"
#include "rooms/sharing/Shareable.h"

namespace Framework::Custom {

void ShareableVehicleTaskBase::OnCreate() {
    roomManager = FindManager<RoomManager>();
    phoneSystemManager = FindManager<PhoneSystemManager>();
    appManager = FindManager<AppManager>();
}

ShareableTag* ShareableVehicleTaskBase::GetTaskId() const {
    const auto* shareable = GetComponent<Shareable>();
    return shareable ? shareable->shareableTag.Get() : nullptr;
}

bool ShareableVehicleTaskBase::IsInEntrance() const {
    const Room* room = roomManager ? roomManager->GetCurrentRoom() : nullptr;
    return room && room->RoomType == Room::RoomTypes::Entrance;
}

bool ShareableVehicleTaskBase::IsTaskForCurrentGame() const {
    return gameId == 0 || (appManager && appManager->IsActiveGame(gameId));
}

// Places --------------------------------------------------------------------------------------------------------------

float ShareableVehicleTaskBase::GetWidth() const { return CalculateBoundsFromRenderers(*this).width; }
float ShareableVehicleTaskBase::GetInitialPosition() const {
    return roomManager->GetCurrentRoom()->LeftLimit - GetWidth();
}
float ShareableVehicleTaskBase::GetFinalPosition() const {
    return roomManager->GetCurrentRoom()->RightLimit + GetWidth();
}

void ShareableVehicleTaskBase::MoveToInitialPosition() {
    if (!IsInEntrance()) return;
    auto& view = roomManager->GetGameCameraController();
    // An open drawer keeps the view as high as it needs it.
    view.FreeTweenCamera(view.GetWorldPosition().x, view.GetOrtographicSize() + view.CameraMovementOffset.y,
                         CAMERA_TWEEN_SPEED);
    GetTransform().SetLocalPosition({GetInitialPosition(), GetTransform().GetLocalPosition().y, 0});
    if (phoneSystemManager) phoneSystemManager->OnVehicleMovedToInitialPosition();
    vehicleState = State::Start;
}

void ShareableVehicleTaskBase::MoveToEndPosition() {
    if (!IsInEntrance()) return;
    GetTransform().SetLocalPosition({GetFinalPosition(), GetTransform().GetLocalPosition().y, 0});
    DispatchOnTaskEnded();
}

void ShareableVehicleTaskBase::SetupForLeavingScene() {
    if (auto* group = GetComponent<SortingGroup>()) group->SetSortingOrder(STREET_SORTING_ORDER);
    if (auto* rigidbody = GetComponent<Rigidbody2D>()) rigidbody->SetSimulated(false);
}

void ShareableVehicleTaskBase::TweenCamera(float gotoX) {
    auto& view = roomManager->GetGameCameraController();
    const float way = gotoX - GetTransform().GetPosition().x;
    const float wayOfView = roomManager->GetCurrentRoom()->RightLimit - view.GetWorldPosition().x;
    if (way <= 0 || wayOfView <= 0) return;
    view.TweenCamera(gotoX, MainCameraController::Events::Send, 1)
        .SetSpeed(wayOfView / way * VEHICLE_TWEEN_SPEED)
        .SetEase(Ease::SineIn);
}

// What is seen and heard on the way -----------------------------------------------------------------------------------

void ShareableVehicleTaskBase::StartMovingAnimation() {
    _motion.Start(body.Get(), SHAKE_STRENGTH, {frontWheel.Get(), rearWheel.Get()});
}
void ShareableVehicleTaskBase::StopMovingAnimation() { _motion.Stop(); }

AudioController* ShareableVehicleTaskBase::PlayClip(const Ref<AudioClip>& clip, bool loop, float volume) {
    auto* sounds = clip ? FindManager<SoundManager>() : nullptr;
    return sounds ? sounds->Play(clip.Get(), volume, 0, loop, false, &GetTransform()) : nullptr;
}

void ShareableVehicleTaskBase::PlayEngineSound() {
    StopEngineSound();
    _engineAudioController = PlayClip(engineSound, true);
}

void ShareableVehicleTaskBase::StopEngineSound() {
    // Once silent, it plays for others.
    if (_engineAudioController) _engineAudioController->FadeOut(1);
    _engineAudioController = nullptr;
}

void ShareableVehicleTaskBase::Dispatch(const VehicleEvent& event, const FrameworkEventTransform& wired) {
    event(this);
    wired.Invoke(&GetTransform());
}

// The phone and the other apps ----------------------------------------------------------------------------------------

void ShareableVehicleTaskBase::ShowNavigator() {
    if (PhoneUI* phone = phoneSystemManager ? phoneSystemManager->GetPhoneUI() : nullptr)
        phone->ShowOnSceneNavigationUI(navigateToOtherAppsMode != NavigateToOtherAppsMode::None);
}

void ShareableVehicleTaskBase::HideNavigator() {
    if (PhoneUI* phone = phoneSystemManager ? phoneSystemManager->GetPhoneUI() : nullptr)
        phone->HideOnSceneNavigationUI();
}

void ShareableVehicleTaskBase::SetupPhoneAfterLoad() {
    if (!phoneSystemManager) return;
    phoneSystemManager->SetActiveTask(this);
    ShowNavigator();
    if (PhoneUI* phone = phoneSystemManager->GetPhoneUI()) phone->SetCurrentTaskId(GetTaskName());
}

void ShareableVehicleTaskBase::EndJsonTask() {
    if (phoneSystemManager && appManager)
        phoneSystemManager->EndJsonTask(GetTaskName(), appManager->GetIdentifierFromGameId(gameId));
}

void ShareableVehicleTaskBase::EndActiveTask() {
    if (!phoneSystemManager || !phoneSystemManager->IsTaskActiveInCurrentGame(GetTaskName())) return;
    phoneSystemManager->EndActiveTask();
    if (PhoneUI* phone = phoneSystemManager->GetPhoneUI()) phone->EnableButton(GetTaskName());
}

void ShareableVehicleTaskBase::AddTaskToJson() {
    if (phoneSystemManager && appManager)
        phoneSystemManager->AddTaskInfoToJsonQueue(GetTaskName(), appManager->GetIdentifierFromGameId(gameId));
}

void ShareableVehicleTaskBase::NavigateToApp(int32_t targetGameId) {
    auto* saves = FindManager<SaveManager>();
    if (targetGameId == 0 || !saves || !appManager) return;
    saves->SetGoToRoomNameJSON("Entrance");
    // Nobody may find a request that was not answered.
    if (!appManager->OpenApp(targetGameId)) saves->SetGoToRoomNameJSON("");
}

}  // namespace Framework::Custom
