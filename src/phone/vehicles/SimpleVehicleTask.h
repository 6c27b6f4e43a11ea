#pragma once

#include "phone/vehicles/ShareableVehicleTask.h"
#include "rules/animators/ActionBaseAnimator.h"
#include "touch/Clickable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A car that stops where the child looks, with somebody in its first seat.
class SimpleVehicleTask : public ShareableVehicleTask {
public:
    std::vector<Ref<Actions::ActionBaseAnimator>> doorAnimators;
    bool hasDefaultCharacter = true;
    std::vector<Ref<Socket>> sockets;
    /// Who comes.
    Ref<CharacterTag> characterTag;
    Ref<AudioClip> doorOpenSound, doorCloseSound;

    void EnableDoors() { SetDoorsEnabled(true); }
    void DisableDoors() { SetDoorsEnabled(false); }
    void OpenDoors();
    void CloseDoors();

    void Execute(int32_t newGameId) override;
    void LeaveScene() override;
    void DiscardSockets() override;
    void OnCreate() override;

protected:
    void Tweener_ExecuteTaskComplete() override;

private:
    void SetDoorsEnabled(bool enabled);
    void ChairSocket_onRemovedHandlerBase();

    std::vector<Ref<Clickable>> _doorClickables;
};

}  // namespace Framework::Custom
