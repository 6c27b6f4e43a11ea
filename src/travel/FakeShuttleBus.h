#pragma once

#include "engine/content/Guid.h"
#include "engine/tween/Tween.h"
#include "framework/sound/AudioController.h"
#include "rooms/RoomManager.h"
#include "rooms/navigation/RoomSpawnPoint.h"
#include "rules/ActionBase.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Brings whatever comes from a certain other room: it drives in from the left with all of it, throws the luggage out,
/// and leaves when its last passenger has got off.
class FakeShuttleBus final : public Behaviour, public IKeepThings {
public:
    static constexpr float CameraTweenDuration = 2.2f;

    /// The `RoomSpawnPoint` for that room.
    GuidReference roomSpawnPointGuid;
    /// The seats, for people and animals.
    std::vector<Ref<Socket>> characterSockets;
    /// The boot, for everything else.
    std::vector<Ref<Socket>> normalSockets;
    /// Where it stops.
    Vector2 destinationPosition;
    bool leaveRoomToTheLeft = false;
    float travelDuration = 3;
    /// Open when they are on.
    Ref<Actions::ActionBase> doorAction, trunkAction;
    Ref<Transform> frontWheel, rearWheel;
    Ref<AudioClip> engineSound, breakingSound, hornSound;

    /// On its way things are out of reach.
    bool IsKeeping(const Draggable& thing) const override;

    void OnCreate() override;
    void OnStart() override;

private:
    void HandleItemSpawned(Draggable* item);
    bool TakeIn(Draggable& item) const;
    void BringInsideRoom();
    void HandleArivedInRoom();
    void ThrowDraggablesOutFromTrunk();
    void EmptyTrunk();
    void CharacterSocket_onRemovedHandlerBase();
    void TryToLeave();
    void HandleLeftRoom();

    bool HasPassengers() const;
    void SetDoors(bool open) const;
    void SetSocketsEnabled(bool enabled) const;
    void TurnWheels(float degrees);
    void StopWheels();

    SAVED bool alreadyComing = false;  // from the first arrival until it stands
    SAVED bool readyToLeave = false;   // its boot is empty
    SAVED bool isEmpty = false;        // nobody was in it when somebody left it last
    Ref<RoomManager> _roomManager;
    Tween _drive, _frontWheelRotationTween, _rearWheelRotationTween;
    Ref<AudioController> _engineAC, _breakingAC, _hornAC;
};

}  // namespace Framework::Custom
