#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/ActionBase.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Stops at the street's bus stop, or where the child looks if there is none. Three people find a seat in it.
class BusVehicleTask : public ShareableVehicleTask {
public:
    std::vector<Ref<Actions::ActionBase>> frontDoorAnimators;
    Ref<Clickable> doorClickable;
    Ref<Socket> firstRowChair, secondRowChair, thirdRowChair;
    Ref<AudioClip> doorOpenSound, doorCloseSound;
    /// Until it leaves, and on its way out.
    Ref<AudioClip> busEngineIdleSound, busLeaveSound;

    /// Whether a tap on its door sends it away, once it has arrived.
    void SetCalledFromStation(bool isCalled) { _calledFromStation = isCalled; }

    void PlayIdleSound() { PlayEngine(busEngineIdleSound); }
    void PlayLeaveSound() { PlayEngine(busLeaveSound); }

    void Execute(int32_t newGameId) override;
    void LeaveScene() override;
    void DiscardSockets() override;

protected:
    void Tweener_ExecuteTaskComplete() override;
    void Tweener_GoToEndPositionComplete() override;

private:
    std::vector<Ref<Socket>> GetSeats() const { return {firstRowChair, secondRowChair, thirdRowChair}; }
    void SetOpen(bool isOpen);
    void DoorTapped();
    void PlayEngine(const Ref<AudioClip>& clip);
    void StopEngine();

    bool _calledFromStation = false;
    Ref<AudioController> _arriveLeaveAudio;
};

}  // namespace Framework::Custom
