#include "phone/vehicles/PizzaVehicleTask.h"

#include "characters/CharacterController.h"
#include "engine/core/Copy.h"
#include "framework/core/Debug.h"
#include "phone/PhoneUI.h"
#include "phone/buttons/PizzaSelectUIButton.h"
#include "phone/vehicles/VehicleSeats.h"

namespace Framework::Custom {

void PizzaVehicleTask::OnStart() {
    ShareableVehicleTask::OnStart();
    if (!chairSocket || !characterTag || pizzaBoxes.empty() || !phoneSystemManager)
        Debug::LogWarning(
            GetType().fullName +
                " requies phone system manager, a chair socket, a character tag & at least one pizza box!",
            this);
}

// In ------------------------------------------------------------------------------------------------------------------

void PizzaVehicleTask::Execute(int32_t newGameId) {
    StopInView();
    if (vehicleState == State::Start)
        if (CharacterController* rider = SeatRider()) BringPizza(*rider);
    ShareableVehicleTask::Execute(newGameId);
}

CharacterController* PizzaVehicleTask::GetRider() const {
    return chairSocket && VehicleSeats::IsHolding(*chairSocket, characterTag.Get())
               ? chairSocket->ElementAt(0)->GetComponent<CharacterController>()
               : nullptr;
}

CharacterController* PizzaVehicleTask::SeatRider() {
    if (!chairSocket) return nullptr;
    if (!GetRider()) {
        CharacterController* rider = VehicleSeats::FindCharacter(characterTag.Get());
        if (!rider) {
            Debug::LogWarning(GetType().fullName + "Could not load character with tag " +
                                  (characterTag ? characterTag->GetName() : std::string()),
                              this);
            return nullptr;
        }
        chairSocket->TryToRemoveAll(true, false);
        VehicleSeats::Put(*rider, *chairSocket);
    }
    chairSocket->DisableAllElements();
    return GetRider();
}

GameObject* PizzaVehicleTask::GetOrderedBox() const {
    const PhoneUI* phone = phoneSystemManager ? phoneSystemManager->GetPhoneUI() : nullptr;
    const auto* button = phone ? Cast<PizzaSelectUIButton>(phone->GetLastPressedTaskButton()) : nullptr;
    const size_t index = button ? static_cast<size_t>(button->index) : pizzaBoxes.size();
    return index < pizzaBoxes.size() ? pizzaBoxes[index].Get() : nullptr;
}

void PizzaVehicleTask::BringPizza(CharacterController& rider) {
    const GameObject* ordered = GetOrderedBox();
    Socket* hand = rider.socketData.handLeft.Get();
    if (!ordered || !hand) return;
    GameObject& box = Copy(*ordered, GetTransform());
    box.SetActive(true);
    hand->TryToRemoveAll(true, true);
    const auto atOnce = ReceivingSetting::DisableTweens();
    if (!hand->TryToReceive(&box, nullptr, nullptr, &atOnce)) Object::DestroyNow(&box);
}

void PizzaVehicleTask::Tweener_ExecuteTaskComplete() {
    ShareableVehicleTask::Tweener_ExecuteTaskComplete();
    DiscardSockets();
}

void PizzaVehicleTask::DiscardSockets() {
    if (chairSocket) VehicleSeats::LetOut(*chairSocket);
}

// Out -----------------------------------------------------------------------------------------------------------------

void PizzaVehicleTask::StartLeaveTheSceneProcess() {
    CloseDrawer();
    SeatRider();
    LeaveScene();
}

void PizzaVehicleTask::LeaveScene() {
    CharacterController* rider = GetRider();
    if (!rider && vehicleState != State::Cancel) return;
    if (rider) rider->DiscardElementsFromHands(true, true);
    SetupForLeavingScene();
    Cancel();  // it never goes to another app
    GoToEndPosition(false);
}

void PizzaVehicleTask::Tweener_GoToEndPositionComplete() {
    // Until the next order nobody sees the rider, unless the child takes them out of the drawer.
    CharacterController* rider = GetRider();
    DiscardSockets();
    if (rider) rider->GetGameObject().SetActive(false);
    ShareableVehicleTask::Tweener_GoToEndPositionComplete();
    if (vehicleState == State::Left) vehicleState = State::Start;
}

}  // namespace Framework::Custom
