#include <numeric>

#include "framework/core/Debug.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/ClonesHandler.h"
#include "travel/CarParts.h"
#include "travel/CarService.h"

// The strip in which the cars wait.

namespace Framework::Custom {
namespace {

constexpr float kSecondsBeforeCarsStand = 0.5f;

Color GetRandomCarColor() {
    Random& random = World::Get().random;
    const float hue = random.Between(0, 1);
    return ToColor(HueSaturationValue{hue, 1, random.Between(0.5f, 1)});
}

}  // namespace

void CarService::LoadPreviewCars() {
    if (!_roomManager || !_roomManager->GetCurrentRoom()) return;
    DestroyPreviews();
    for (const Ref<ShareableTag>& tag : carsShareableTags)
        previewVehicles.emplace_back(tag ? LoadPreview(*tag) : nullptr);
    Sharing::ClonesHandler::HandleClones();
    if (std::ranges::any_of(previewVehicles, [](const Ref<GameObject>& car) { return bool(car); }))
        CallLater(&CarService::PlaceCarsInScrollable, kSecondsBeforeCarsStand);
}

GameObject* CarService::LoadPreview(const ShareableTag& tag) const {
    const Room& room = *_roomManager->GetCurrentRoom();
    GameObject* car = room.GetRoomSaver().LoadShareableTask(tag.GetName(), true);
    if (!car) {
        Debug::LogWarning("Could not load car with tag " + tag.GetName(), this);
        return nullptr;
    }
    CarParts::HideFaults(*car, true);
    if (auto* vehicle = car->GetComponent<GarageVehicleTask>()) {
        vehicle->CloseDoors();
        vehicle->OverrideVehicleState(GarageVehicleTask::State::Start);
        // Whoever was on the way to the street when the game ended gets off, and nobody gets in.
        vehicle->DiscardSockets();
        vehicle->DisableChairSocketColliders();
    }
    std::string name = car->GetName();
    if (const size_t copy = name.find("(Clone)"); copy != name.npos) name.erase(copy, 7);
    car->SetName(ToLower(name));
    World::Get().scenes.MoveToScene(*car, room.GetSaveScene());
    car->GetTransform().SetLocalX(room.LeftLimit - 2 * room.GetArea().width);  // not seen before it has its place
    return car;
}

void CarService::PlaceCarsInScrollable() {
    for (size_t i = 0; i < previewVehicles.size(); ++i) {
        const GameObject* slot = GetSlot(static_cast<int32_t>(i));
        if (!previewVehicles[i] || !slot) continue;
        Transform& car = previewVehicles[i]->GetTransform();
        car.SetParent(&slot->GetTransform());
        car.SetLocalPosition({});
        car.SetLocalRotation({});
        car.SetLocalScale({-1, 1, 1});
    }
    previewCarsPropertiesList.resize(static_cast<size_t>(std::max(0, numberOfCars)));
    for (int32_t i = 0; i < numberOfCars; ++i) {
        CarProperties& car = previewCarsPropertiesList[i];
        if (!car.isChosen) {
            car = {i, 0, {}, false};
            if (const GameObject* slot = GetSlot(i)) CarParts::Paint(*slot, paintingCarKeyTag, GetRandomCarColor());
        }
        car.issuesIndexesToActivate = GenerateRandomIssuesList();
        Show(car);
    }
    SetPreviewsPaintable(false);
}

std::vector<int32_t> CarService::GenerateRandomIssuesList() const {
    if (maxNumberOfIssues < 1) return {};
    std::vector<int32_t> issues(maxNumberOfIssues);
    std::iota(issues.begin(), issues.end(), 0);
    Random& random = World::Get().random;
    for (int32_t left = random.Integer(0, maxNumberOfIssues); left > 0; --left)
        issues.erase(issues.begin() + random.Integer(0, static_cast<int32_t>(issues.size())));
    return issues;
}

void CarService::Show(const CarProperties& car) {
    _previewVehiclesIssuesGameObjects.clear();
    for (const Ref<GameObject>& slot : carPreviewGameObjects) {
        const auto faults = slot ? CarParts::Find(*slot, issueGameObjectKeyTag) : std::vector<GameObject*>();
        _previewVehiclesIssuesGameObjects.emplace_back(faults.empty() ? nullptr : faults.front());
    }
    const GameObject* slot = GetSlot(car.carIndex);
    if (!slot) return;
    ShowFaults(_previewVehiclesIssuesGameObjects[car.carIndex].Get(), car.issuesIndexesToActivate);
    ShowWheels(*slot, car.wheelDecorationSpriteIndex);
}

/// Those that a former visit has left on it are gone: the scanner would not know of them.
void CarService::ShowFaults(const GameObject* pictures, const std::vector<int32_t>& issues) const {
    for (int32_t i = 0; i < maxNumberOfIssues; ++i)
        if (GameObject* fault = CarParts::FindFault(pictures, i))
            fault->SetActive(std::ranges::find(issues, i) != issues.end());
}

void CarService::ShowWheels(const GameObject& car, int32_t spriteIndex) const {
    if (spriteIndex >= 0 && spriteIndex < static_cast<int32_t>(wheelSprites.size()))
        CarParts::SetSprite(car, wheelKeyTag, wheelSprites[spriteIndex].Get());
}

const GameObject* CarService::GetSlot(int32_t car) const {
    const auto place = static_cast<size_t>(car);
    return place < carPreviewGameObjects.size() ? carPreviewGameObjects[place].Get() : nullptr;
}

CarService::CarProperties* CarService::GetShownCar() {
    const size_t shown = vehiclesScrollable ? static_cast<size_t>(vehiclesScrollable->current) : SIZE_MAX;
    return shown < previewCarsPropertiesList.size() ? &previewCarsPropertiesList[shown] : nullptr;
}

void CarService::SetWheelByIndex(int32_t spriteIndex) {
    CarProperties* car = GetShownCar();
    if (!car || spriteIndex < 0 || spriteIndex >= static_cast<int32_t>(wheelSprites.size())) return;
    car->wheelDecorationSpriteIndex = spriteIndex;
    if (const GameObject* slot = GetSlot(car->carIndex)) ShowWheels(*slot, spriteIndex);
}

void CarService::SetPreviewsPaintable(bool isPaintable) {
    for (const Ref<GameObject>& slot : Live(carPreviewGameObjects))
        CarParts::SetPaintable(*slot, paintingCarKeyTag, isPaintable);
}

void CarService::DestroyPreviews() {
    CancelCalls(&CarService::PlaceCarsInScrollable);
    for (const Ref<GameObject>& car : Live(std::exchange(previewVehicles, {}))) {
        car->GetTransform().SetLocalY(Y_POSITION_ON_STREET);
        Object::DestroyNow(car.Get());
    }
}

void CarService::PutPreviewSlotsBack() {
    for (const Ref<GameObject>& slot : Live(carPreviewGameObjects)) {
        if (auto* drive = slot->GetComponent<Actions::ActionTransform>()) {
            // Otherwise the way out would go on when the room is entered again.
            drive->Revert();
            drive->Halt(true);
        }
        slot->GetTransform().SetLocalPosition({});
    }
}

void CarService::SetControlsOfStrip(bool enabled) const {
    if (handScanButton && handScanButton->clickableCollider) handScanButton->clickableCollider->SetEnabled(enabled);
    for (const Ref<Collider2D>& control : Live(scrollableColliders)) control->SetEnabled(enabled);
}

}  // namespace Framework::Custom
