#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class CharacterController;

/// Somebody brings the pizza that was ordered, gets out with it, and leaves without it.
class PizzaVehicleTask : public ShareableVehicleTask {
public:
    Ref<Socket> chairSocket;
    /// Who brings it.
    Ref<CharacterTag> characterTag;
    /// Switched off below the vehicle: one for each pizza on the phone. What comes is a copy.
    std::vector<Ref<GameObject>> pizzaBoxes;

    void Execute(int32_t newGameId) override;
    void StartLeaveTheSceneProcess() override;
    void LeaveScene() override;
    void DiscardSockets() override;
    void OnStart() override;

protected:
    void Tweener_ExecuteTaskComplete() override;
    void Tweener_GoToEndPositionComplete() override;

private:
    /// None where nobody knows who it is.
    CharacterController* SeatRider();
    void BringPizza(CharacterController& rider);
    /// What the last tap on the phone has ordered, or none.
    GameObject* GetOrderedBox() const;
    /// Who sits in it, if it is the right one.
    CharacterController* GetRider() const;
};

}  // namespace Framework::Custom
