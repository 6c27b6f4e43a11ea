#include "travel/CarService.h"

#include "engine/core/Guard.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/ComeToRest.h"
#include "framework/sound/SoundManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/saving/SaveManager.h"
#include "rules/actions/ActionSpriteTint.h"
#include "travel/CarParts.h"
#include "travel/CarServiceSendToStreet.h"

namespace Framework::Custom {
namespace {

constexpr float kSecondsOutsideOrder = 0.1f;  // the car has just been made
constexpr float kLiftSeconds = 1;
constexpr float kToolSeconds = 6, kDirtSeconds = 3;
constexpr int kPolishedFault = 1;

}  // namespace

void CarService::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    _phoneSystemManager = FindManager<PhoneSystemManager>();
    if (!_roomManager) return;
    _roomManager->OnRoomBeforeSave.Add(this, &CarService::RoomManager_OnRoomBeforeSave);
    _roomManager->OnRoomLoaded.Add(this, &CarService::RoomManager_OnRoomLoaded);
    _roomManager->OnSimpleUnfocusFocus.Add(this, &CarService::RoomManager_OnSimpleUnfocusFocus);
}

void CarService::OnStart() {
    if (const GameObject* door = CarServiceSendToStreetGUIDReference.GetGameObject())
        carServiceSendToStreet = door->GetComponent<CarServiceSendToStreet>();
    if (carServiceSendToStreet) {
        carServiceSendToStreet->CarService = this;
        if (_garageVehicleGameObject) carServiceSendToStreet->ShowGoToStreetButton();
    }
    SetToolsEnabled(true);  // a save may have caught them at rest
    for (const Ref<Clickable>& tool : Live(maincontrolButtons))
        tool->onPointerTap.Add(this, &CarService::CarService_onPointerTap);
    if (scanButton) scanButton->onPointerTap.Add(this, &CarService::ScanButton_onPointerTap);
    if (leverClickable) leverClickable->onPointerTap.Add(this, &CarService::LeverClickable_onPointerTap);
    if (handScanButton) handScanButton->onPointerTap.Add(this, &CarService::HandScanButton_onPointerTap);
    if (_carIsSentOutOfGarage) PutPreviewSlotsBack();
}

// The room ------------------------------------------------------------------------------------------------------------

void CarService::RoomManager_OnRoomLoaded() {
    if (carWasCalled) {
        carWasCalled = false;
        return SendVehicleToBeServiced();
    }
    if (_garageVehicleGameObject)
        PutCarOnLift();
    else
        LetPreviewsReturn();  // the power may have gone while a car came in or left
    SetPreviewsPaintable(false);
    Play("stop");
}

void CarService::RoomManager_OnRoomBeforeSave() {
    if (_garageVehicleGameObject) {
        if (auto* car = _garageVehicleGameObject->GetComponent<GarageVehicleTask>()) car->DiscardSockets();
        SetCarYPosition();
        if (auto* group = _garageVehicleGameObject->GetComponent<SortingGroup>())
            group->SetSortingOrder(SORTING_ORDER_STREET);
    }
    SetPreviewsPaintable(true);
}

void CarService::RoomManager_OnSimpleUnfocusFocus() {
    if (_garageVehicleGameObject) PutCarOnLift();
    SetPreviewsPaintable(false);
}

// In ------------------------------------------------------------------------------------------------------------------

void CarService::HandScanButton_onPointerTap() {
    if (!vehiclesScrollable || vehiclesScrollable->IsScrolling() || carWasCalled) return;
    const auto shown = static_cast<size_t>(vehiclesScrollable->current);
    if (shown >= previewVehicles.size() || !previewVehicles[shown]) return;
    carWasCalled = true;
    SetControlsOfStrip(false);
    if (CarProperties* car = GetShownCar()) {
        _carIssues = car->issuesIndexesToActivate;
        car->isChosen = true;
    }
    SwitchLever(false);
    _platformIsUp = false;
    if (auto* vehicle = previewVehicles[shown]->GetComponent<GarageVehicleTask>()) vehicle->StartMovingAnimation();
    auto* drive = vehiclesScrollable->GetComponentInChildren<Actions::ActionTransform>();
    if (!drive) return DriveCarToExitAction_OnExecuteEnd();
    drive->m_transform.OnExecuteEnd.RemoveOwner(this);
    drive->m_transform.OnExecuteEnd.Add(this, &CarService::DriveCarToExitAction_OnExecuteEnd);
    drive->Execute();
}

void CarService::DriveCarToExitAction_OnExecuteEnd() {
    if (!std::exchange(carWasCalled, false)) return;
    if (_phoneSystemManager) _phoneSystemManager->EndActiveTask();
    SendVehicleToBeServiced();
}

/// The one that comes in is made from its own file, which is written with the room. That also takes the cars out of the
/// rooms where they were before.
void CarService::SaveRoom() {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    const auto* saves = FindManager<SaveManager>();
    if (!room || !room->IsLoaded() || !saves || !saves->saveEnabled) return;
    // Saved when the app was put aside, and another one may have the rooms since then.
    if (!_roomManager->GetAssetDatabase()->IsLocked()) return;
    BringEverythingToRest();
    Guarded(this, "The garage could not save the room", [&] { room->GetRoomSaver().Save(room->GetSaveScene()); });
}

void CarService::SendVehicleToBeServiced() {
    if (!carServiceSendToStreet) return LetPreviewsReturn();
    SaveRoom();
    DestroyPreviews();
    if (!_garageVehicleGameObject) {
        const auto shown = static_cast<size_t>(vehiclesScrollable ? vehiclesScrollable->current : 0);
        const ShareableTag* tag = shown < carsShareableTags.size() ? carsShareableTags[shown].Get() : nullptr;
        _garageVehicleGameObject =
            tag ? carServiceSendToStreet->StartPhoneSystemManagerTask(tag->GetName(), *this) : nullptr;
        if (!_garageVehicleGameObject) return LetPreviewsReturn();
        PrepareCar();
    }
    pumpSockets.clear();
    for (Socket* socket : _garageVehicleGameObject->GetComponentsInChildren<Socket>(Include::Inactive))
        if (pumpSocketTag && socket->HasTag(pumpSocketTag.Get())) pumpSockets.emplace_back(socket);
}

/// No car is here: another one may come.
void CarService::LetPreviewsReturn() {
    ResetService();
    PutPreviewSlotsBack();
    LoadPreviewCars();
}

void CarService::PrepareCar() {
    const GameObject& car = *_garageVehicleGameObject;
    const auto faults = CarParts::Find(car, issueGameObjectKeyTag);
    _issuesGameObjectOnCar = faults.empty() ? nullptr : faults.front();
    if (const CarProperties* properties = GetShownCar()) {
        _carIssues = properties->issuesIndexesToActivate;
        for (const GameObject* pictures : faults) ShowFaults(pictures, _carIssues);
        ShowWheels(car, properties->wheelDecorationSpriteIndex);
    }
    car.GetTransform().SetLocalY(Y_POSITION_IN_GARAGE);
    CallLater(&CarService::SetSortingOrder, kSecondsOutsideOrder);
    _carIsSentOutOfGarage = false;
    CarParts::SetPaintable(car, paintingCarKeyTag, true);
    carServiceSendToStreet->ShowGoToStreetButton();
    CarParts::HideFaults(car, false);
}

void CarService::SetSortingOrder() {
    auto* group = _garageVehicleGameObject ? _garageVehicleGameObject->GetComponent<SortingGroup>() : nullptr;
    if (group) group->SetSortingOrder(SORTING_ORDER_IN_GARAGE);
}

void CarService::ResetService() {
    for (const Ref<Socket>& socket : Live(pumpSockets)) socket->TryToRemoveAll(true, true);
    _carIsSentOutOfGarage = true;
    ShowOnScreen(spriteIssues);
    if (chargerSequenceGameObjectActivator) chargerSequenceGameObjectActivator->Execute();
    if (leverClickable) leverClickable->SetEnabled(true);
    SetControlsOfStrip(true);
    _garageVehicleGameObject = nullptr;
    _carIssues.clear();
    _issuesGameObjectOnCar = nullptr;
    pumpSockets.clear();
    if (carServiceSendToStreet) carServiceSendToStreet->HideGoToStreetButton();
}

// The lift ------------------------------------------------------------------------------------------------------------

void CarService::SetCarYPosition() {
    _lift.Kill();
    const float height = Y_POSITION_IN_GARAGE + (_platformIsUp ? PLATFORM_HEIGHT : 0);
    if (_garageVehicleGameObject) _garageVehicleGameObject->GetTransform().SetY(height);
    SetSortingOrder();
}

void CarService::PutCarOnLift() {
    SetCarYPosition();
    if (const auto* car = _garageVehicleGameObject->GetComponent<GarageVehicleTask>())
        _garageVehicleGameObject->GetTransform().SetLocalX(car->garageXGoToPosition);
}

void CarService::MoveCar(float height) {
    _lift.Kill();
    if (!_garageVehicleGameObject) return;
    PlaySoundAt(*this, liftSound);
    _lift = TweenLocalY(_garageVehicleGameObject->GetTransform(), height, kLiftSeconds).SetEase(Ease::Linear);
}

void CarService::LeverClickable_onPointerTap() {
    _platformIsUp = !_platformIsUp;
    MoveCar(Y_POSITION_IN_GARAGE + (_platformIsUp ? PLATFORM_HEIGHT : 0));
}

void CarService::RaisePlatform() {
    _platformIsUp = true;
    SwitchLever(true);
}

void CarService::LowerPlatform() {
    if (_platformIsUp) MoveCar(Y_POSITION_IN_GARAGE);
    _platformIsUp = false;
    SwitchLever(false);
}

void CarService::SwitchLever(bool up) const {
    auto* lever = leverClickable ? leverClickable->GetComponent<Actions::ActionTransform>() : nullptr;
    if (!lever) return;
    if (up)
        lever->Execute();
    else
        lever->Revert();
}

// Tools ---------------------------------------------------------------------------------------------------------------

void CarService::CarService_onPointerTap(UpInputData data) {
    SetDirtDuration(kDirtSeconds);
    const auto* button = dynamic_cast<const Component*>(data.target);
    const std::string name = button ? button->GetName() : "";
    if (name == "polishButton") {
        Work("Polish");
        if (carWipeShineEntity && _garageVehicleGameObject) carWipeShineEntity->Play();
    } else {
        Work("Mix");
    }
    if (name != "blowerButton") FixSpecificIssue(kPolishedFault);
    SetToolsEnabled(false);
    CallLater(&CarService::EnableAllMaincontrolClickables, kToolSeconds);
}

void CarService::Work(const std::string& state) {
    Play(state.c_str());
    if (!_tools) _tools = ReserveSoundAt(*this, toolSound);
    if (_tools) _tools->Play();  // from its beginning, as the movement
}

void CarService::EnableAllMaincontrolClickables() {
    SetDirtDuration(0);
    SetToolsEnabled(true);
}

void CarService::SetToolsEnabled(bool enabled) const {
    for (const Ref<Clickable>& tool : Live(maincontrolButtons)) tool->SetEnabled(enabled);
}

void CarService::SetDirtDuration(float seconds) const {
    if (!_garageVehicleGameObject) return;
    for (const GameObject* spot : CarParts::Find(*_garageVehicleGameObject, dirtySpotCarKeyTag))
        if (auto* tint = spot->GetComponent<Actions::ActionSpriteTint>()) tint->SetDuration(seconds);
}

void CarService::FixSpecificIssue(int32_t issue) {
    if (!_garageVehicleGameObject) return;
    if (GameObject* fault = CarParts::FindFault(_issuesGameObjectOnCar.Get(), issue)) fault->SetActive(false);
    ActualizeIssuesList();
}

void CarService::ActualizeIssuesList() {
    std::erase_if(_carIssues, [&](int32_t issue) {
        const GameObject* fault = CarParts::FindFault(_issuesGameObjectOnCar.Get(), issue);
        return fault && !fault->IsActiveInHierarchy();
    });
}

void CarService::ScanButton_onPointerTap() {
    Play("Scan");
    if (!_garageVehicleGameObject) return;
    ActualizeIssuesList();
    if (_carIssues.empty()) {
        ShowOnScreen({doneCarSprite});
        if (leverClickable) leverClickable->SetEnabled(false);
        if (_platformIsUp) LowerPlatform();
        return;
    }
    std::vector<Ref<Sprite>> faults;
    for (const int32_t issue : _carIssues)
        if (issue >= 0 && issue < std::ssize(spriteIssues)) faults.push_back(spriteIssues[issue]);
    ShowOnScreen(faults);
}

void CarService::ShowOnScreen(const std::vector<Ref<Sprite>>& sprites) const {
    if (!screenIssuesAnimation) return;
    screenIssuesAnimation->sprites = sprites;
    screenIssuesAnimation->Display(0, 0);
}

void CarService::Play(const char* state) const {
    if (carAnimator) carAnimator->Play(state);
}

}  // namespace Framework::Custom
