#include "phone/vehicles/SantaVehicleTask.h"

#include "characters/CharacterController.h"
#include "engine/tween/TransformTweens.h"
#include "framework/sound/SoundManager.h"
#include "lighting/EnvironmentManager.h"
#include "menus/MenuManager.h"
#include "phone/vehicles/VehicleSeats.h"
#include "rules/actions/BringBack.h"

namespace Framework::Custom {
namespace {

constexpr const char* kDaySounds = "Background sound";
constexpr const char* kNightSounds = "NightSprites Events";
constexpr const char* kIdleAnimations[] = {"Idle1", "Idle2", "Idle3"};
constexpr float kReindeerVolume = 0.5f;
constexpr float kHeightInterval = 0.2f;
constexpr float kLeaveWay = 13;  // out of the view
constexpr float kLeaveSeconds = 0.75f;

template <class T>
T At(const std::vector<T>& list, size_t index, T otherwise) {
    return index < list.size() ? list[index] : otherwise;
}

}  // namespace

void SantaVehicleTask::OnCreate() {
    ShareableVehicleTask::OnCreate();
    if (IsInEntrance()) roomManager->OnSimpleUnfocusFocus.Add(this, &SantaVehicleTask::BringDriverBack);
}

void SantaVehicleTask::OnStart() {
    ShareableVehicleTask::OnStart();
    if (vehicleSortingGroup) vehicleSortingGroup->SetSortingOrder(defaultSortingOrder);
    if (currentSantaVehicleState == SantaVehicleStates::Landed) StartIdleAnimation();
}

void SantaVehicleTask::OnDestroy() {
    if (!_hasTakenOver) return;
    StopFlying();
    TakeOver(false);
}

// In ------------------------------------------------------------------------------------------------------------------

void SantaVehicleTask::Execute(int32_t newGameId) {
    if (vehicleState == State::Start) SeatDriver();
    ShareableVehicleTask::Execute(newGameId);
}

void SantaVehicleTask::MoveToInitialPosition() {
    if (!IsInEntrance()) return;
    auto& view = roomManager->GetGameCameraController();
    const float x = roomManager->GetCurrentRoom()->LeftLimit + view.GetCameraSize() / 2;
    GetTransform().SetLocalPosition({x, topYPosition, 0});
    view.FreeMoveCamera(x, topYPosition);
    ShowBase(startPosition, Vector2(1, 1));
    if (phoneSystemManager) phoneSystemManager->OnVehicleMovedToInitialPosition();
}

void SantaVehicleTask::TransitionFromStartToExecute() {
    TakeOver(true);
    StopRoutine(_flight);
    _flight = StartRoutine(CrossTheSky());
}

Routine SantaVehicleTask::CrossTheSky() {
    currentSantaVehicleState = SantaVehicleStates::LeftRightAnimation;
    if (!_santaBellsController) _santaBellsController = ReserveSoundAt(*this, santaBells, true);
    SetTrail(false);
    MoveToInitialPosition();
    Animate("Float");
    co_await EndOfFrame{};
    SetTrail(true);
    for (size_t i = 0; i < movementActionTransforms.size(); ++i) {
        Actions::ActionTransform* movement = movementActionTransforms[i].Get();
        if (!movement) continue;
        const Vector2 scale = At(movementScales, i, Vector2(1, 1));
        if (_santaBellsController) {
            _santaBellsController->SetVolume(At(santaBellsVolumes, i, 1.f));
            if (!_santaBellsController->IsPlaying()) _santaBellsController->Play();
        }
        ResizeTrail(scale);
        co_await RealSeconds{waitBetweenAnimations};
        if (baseTransform) baseTransform->SetLocalScale({scale.x, scale.y, 1});
        if (vehicleSortingGroup)
            vehicleSortingGroup->SetSortingOrder(At(movementSortingOrders, i, defaultSortingOrder));
        movement->Execute();
        co_await RealSeconds{movement->property.duration};
    }
    Land();
}

void SantaVehicleTask::Land() {
    currentSantaVehicleState = SantaVehicleStates::GoingDown;
    if (_santaBellsController) _santaBellsController->Stop();
    if (vehicleSortingGroup) vehicleSortingGroup->SetSortingOrder(defaultSortingOrder);
    ShowBase({}, Vector2(1, 1));
    ResizeTrail({1, 1});
    PlayClip(santaComesIn);
    PlayEngineSound();
    PlayHornSound();
    vehicleState = State::Execute;
    Fly(GetLandingPlace(), Ease::SineOut, &SantaVehicleTask::VehicleLanded);
}

void SantaVehicleTask::VehicleLanded() {
    StopFlying();
    currentSantaVehicleState = SantaVehicleStates::Landed;
    SetTrail(false);
    StartIdleAnimation();
    TakeOver(false);
    Tweener_ExecuteTaskComplete();
}

// Out -----------------------------------------------------------------------------------------------------------------

void SantaVehicleTask::LeaveScene() {
    SetupForLeavingScene();
    GoToEndPosition(true);
}

/// Only a sleigh that stands there can leave.
void SantaVehicleTask::GoToEndPosition(int32_t newGameId) {
    gameId = newGameId;
    if (currentSantaVehicleState == SantaVehicleStates::Landed) LeaveScene();
}

void SantaVehicleTask::GoToEndPosition(bool) {
    HideNavigator();
    TakeOver(true);
    currentSantaVehicleState = SantaVehicleStates::GoingUp;
    vehicleState = State::Left;
    PlayClip(santaGoesOut);
    SetTrail(true);
    const float half = roomManager->GetGameCameraController().GetCameraSize() / 2;
    const float end = std::max(GetLandingPlace().x, roomManager->GetCurrentRoom()->RightLimit - half);
    Fly({end, topYPosition}, Ease::SineIn, nullptr);
    taskTween.OnComplete(this, [this] { _flight = StartRoutine(LeaveTheView()); });
}

Routine SantaVehicleTask::LeaveTheView() {
    StopFlying();
    const float x = GetTransform().GetLocalPosition().x + kLeaveWay;
    taskTween = TweenLocalX(GetTransform(), x, kLeaveSeconds).SetEase(Ease::Linear);
    co_await RealSeconds{kLeaveSeconds};
    currentSantaVehicleState = SantaVehicleStates::CameraGoingDown;
    SetTrail(false);
    const Vector2 street = GetLandingPlace();
    auto& view = roomManager->GetGameCameraController();
    view.FreeMoveCamera(street.x, middleOfSceneForCameraReset.y);
    _cameraTween = view.FreeTweenCamera(street.x, street.y, moveSpeed);
    _cameraTween.OnComplete(this, &SantaVehicleTask::VehicleDoneReset);
}

void SantaVehicleTask::VehicleDoneReset() {
    StopFlying();
    currentSantaVehicleState = SantaVehicleStates::Finished;
    CharacterController* driver = characterSocket && VehicleSeats::IsHolding(*characterSocket, characterTag.Get())
                                      ? characterSocket->ElementAt(0)->GetComponent<CharacterController>()
                                      : nullptr;
    GetTransform().SetLocalY(bottomYPosition);  // nobody falls from the sky
    DiscardSockets();
    // Gone with the sleigh, until it is called again or the child opens the drawer.
    if (driver) driver->GetGameObject().SetActive(false);
    ShareableVehicleTask::MoveToInitialPosition();
    TakeOver(false);
    // What has waited for it begins only now: the view is free.
    ShareableVehicleTask::Tweener_GoToEndPositionComplete();
}

void SantaVehicleTask::DiscardSockets() {
    if (characterSocket) VehicleSeats::LetOut(*characterSocket);
}

// Saves ---------------------------------------------------------------------------------------------------------------

void SantaVehicleTask::RoomManager_OnRoomBeforeSave(Room*) {
    StopRoutine(_flight);
    auto& view = roomManager->GetGameCameraController();
    const Vector2 street = GetLandingPlace();
    switch (currentSantaVehicleState) {
        case SantaVehicleStates::LeftRightAnimation:
        case SantaVehicleStates::GoingDown:
            view.FreeMoveCamera(street.x, street.y);
            if (_santaBellsController) _santaBellsController->Stop();
            if (vehicleSortingGroup) vehicleSortingGroup->SetSortingOrder(defaultSortingOrder);
            for (const auto& movement : Live(movementActionTransforms))
                if (movement->IsOn()) BringBack(movement);
            ShowBase({}, Vector2(1, 1));
            GetTransform().SetLocalPosition(street);
            VehicleLanded();
            break;
        case SantaVehicleStates::GoingUp:
        case SantaVehicleStates::CameraGoingDown:
            view.FreeMoveCamera(street.x, street.y);
            SetTrail(false);
            VehicleDoneReset();
            break;
        default:
            break;
    }
    if (currentSantaVehicleState != SantaVehicleStates::Landed) return;
    _waitsForDriver = characterSocket && VehicleSeats::IsHolding(*characterSocket, characterTag.Get());
    DiscardSockets();
}

void SantaVehicleTask::RoomManager_OnRoomLoaded(Room* room) {
    ShareableVehicleTask::RoomManager_OnRoomLoaded(room);
    // The phone may have called it a moment ago.
    if (vehicleState != State::Wait && !_hasTakenOver) currentSantaVehicleState = SantaVehicleStates::Finished;
    BringDriverBack();
}

void SantaVehicleTask::BringDriverBack() {
    if (_waitsForDriver && currentSantaVehicleState == SantaVehicleStates::Landed) SeatDriver();
}

// What it does to the street ------------------------------------------------------------------------------------------

Vector2 SantaVehicleTask::GetLandingPlace() const {
    const Room& street = *roomManager->GetCurrentRoom();
    return {(street.LeftLimit + street.RightLimit) / 2, bottomYPosition};
}

void SantaVehicleTask::Fly(Vector2 place, Ease ease, void (SantaVehicleTask::*arrived)()) {
    StopFlying();
    CallRepeatedly(&SantaVehicleTask::CheckHeightProgress, 0, kHeightInterval);
    auto& view = roomManager->GetGameCameraController();
    const Vector2 start = GetTransform().GetLocalPosition();
    view.FreeMoveCamera(start.x, start.y);
    taskTween = TweenLocalPosition(GetTransform(), place, 0).SetSpeed(moveSpeed).SetEase(ease);
    if (arrived) taskTween.OnComplete(this, arrived);
    _cameraTween = view.FreeTweenCamera(place.x, place.y, 0).SetSpeed(moveSpeed).SetEase(ease);
}

void SantaVehicleTask::StopFlying() {
    CancelCalls(&SantaVehicleTask::CheckHeightProgress);
    taskTween.Kill();
    _cameraTween.Kill();
}

void SantaVehicleTask::TakeOver(bool isFlying) {
    if (_hasTakenOver == isFlying) return;
    _hasTakenOver = isFlying;
    SetStreetSounds(!isFlying);
    for (const auto& place : Live(characterSocket, bagSocket)) {
        if (isFlying)
            place->DisableAllElements();
        else
            place->EnableAllElements();
    }
    if (auto* inputs = FindManager<InputManager>()) inputs->ToggleInputs(!isFlying);
    auto* menus = FindManager<MenuManager>();
    if (!menus) return;
    if (!isFlying) return menus->ChangeToGamePlay();
    if (MenuCharacterBase* drawer = menus->GetMenuCharacter()) drawer->HideInstant(true);
    menus->ChangeToDisabled();
}

void SantaVehicleTask::SetStreetSounds(bool on) const {
    const auto* environment = FindManager<EnvironmentManager>();
    const bool isDay = !environment || environment->IsDaytime();
    const GameObject* object = World::Get().scenes.FindObject(isDay ? kDaySounds : kNightSounds);
    auto* source = object ? object->GetComponent<AudioSource>() : nullptr;
    if (!source) return;
    if (on)
        source->Play();
    else
        source->Stop();
}

void SantaVehicleTask::SeatDriver() {
    _waitsForDriver = false;
    if (!VehicleSeats::Seat(*this, characterSocket.Get(), characterTag.Get())) return;
    auto* driver = characterSocket->ElementAt(0)->GetComponent<CharacterController>();
    if (CharacterFace* face = driver->GetFace()) face->ChangeEmotion(CharacterEmotionType::Smile, true);
}

// What is seen of it --------------------------------------------------------------------------------------------------

void SantaVehicleTask::ShowBase(Vector2 place, Vector2 scale) {
    if (!baseTransform) return;
    KillTweens(*baseTransform);
    baseTransform->SetLocalPosition({place.x, place.y, 0});
    baseTransform->SetLocalScale({scale.x, scale.y, 1});
}

void SantaVehicleTask::SetTrail(bool on) {
    for (const auto& trail : Live(trailPSEntities)) {
        if (on)
            trail->Play();
        else
            trail->Stop();
    }
}

/// As the sleigh looks smaller far away.
void SantaVehicleTask::ResizeTrail(Vector2 scale) {
    if (trailPSEntities.empty() || !trailPSEntities[0]) return;
    if (_trail.empty())
        for (auto* system : trailPSEntities[0]->GetGameObject().GetComponentsInChildren<ParticleSystem>())
            _trail.emplace_back(system, system->startSize);
    for (const auto& [system, size] : _trail)
        if (system) system->startSize = {size.min * std::abs(scale.x), size.max * std::abs(scale.y)};
}

void SantaVehicleTask::Animate(const std::string& trigger) {
    _currentAnimation = trigger;
    CancelCalls(&SantaVehicleTask::RandomIdleAnimation);
    for (const auto& reindeer : Live(reindeerAnimators)) reindeer->SetTrigger(trigger);
}

void SantaVehicleTask::CheckHeightProgress() {
    const char* wanted = GetTransform().GetLocalPosition().y > changeRunAnimationHeight ? "Float" : "Run";
    if (_currentAnimation != wanted) Animate(wanted);
}

void SantaVehicleTask::StartIdleAnimation() {
    Animate(kIdleAnimations[0]);
    CallRepeatedly(&SantaVehicleTask::RandomIdleAnimation, randomIdleAnimationInterval, randomIdleAnimationInterval);
}

void SantaVehicleTask::RandomIdleAnimation() {
    if (reindeerAnimators.size() < 2) return;
    Random& random = World::Get().random;
    _currentAnimation = kIdleAnimations[random.Integer(1, 3)];
    const bool isLoud = _currentAnimation == kIdleAnimations[2];
    if (isLoud) PlayClip(idle3AnimationSound, false, kReindeerVolume);
    if (const auto& reindeer = isLoud ? reindeerAnimators[1] : random.Pick(reindeerAnimators))
        reindeer->SetTrigger(_currentAnimation);
}

}  // namespace Framework::Custom
