#pragma once

#include "engine/content/Guid.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// The lower end of a chute: what a `DraggableTransferIn` has sent waits behind a hatch, and comes onto a trolley once
/// that is open.
class DraggableTransferOut final : public Behaviour, public IKeepThings {
public:
    /// Has the `RoomSpawnPoint` for the room above, itself or below it.
    GuidReference roomSpawnPointReference;
    Ref<Socket> behindDoorSocket, trolleySocket;
    /// Opens the hatch.
    Ref<Actions::ActionSpriteAnimator> actionSpriteAnimator;

    /// Nobody reaches what is behind the hatch.
    bool IsKeeping(const Draggable& thing) const override;

    void OnCreate() override;

private:
    void HandleItemSpawned(Draggable* item);
    void HandOver();

    std::vector<Ref<Rooms::RoomSpawnPoint>> _roomSpawnPoints;
};

}  // namespace Framework::Custom
