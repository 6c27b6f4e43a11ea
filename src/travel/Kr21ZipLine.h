#pragma once

#include "engine/content/Guid.h"
#include "rooms/navigation/RoomNavigator.h"
#include "rules/actions/ActionTransform.h"
#include "touch/IKeepThings.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

class CharacterController;

/// A rope that somebody slides down, into another room. Nobody rides without a harness.
class Kr21ZipLine final : public Behaviour, public IKeepThings {
public:
    /// Has the `RoomNavigator` to the room at the other end.
    GuidReference roomNavigatorGuid;
    /// The ride. Its end is wired to `TransferCharacterAndChangeRoom`.
    Ref<Actions::ActionTransform> actionTransform;
    /// The place that hangs on the rope, and what has to hold something for a ride.
    Ref<Socket> socket, beltSocket;
    /// Of harnesses.
    Ref<KeyTag> clothKeyTag;
    /// It puts one on whoever has none.
    bool isClothThereByDefault = false;
    /// That one, a template.
    Ref<Transform> wearableTransform;

    // Wired to what happens to the socket and to the ride.
    WIRED void HandleSocketReceive();
    WIRED void TransferCharacterAndChangeRoom();
    /// Takes the harness off.
    WIRED void DeleteCloth();

    bool IsKeeping(const Draggable& thing) const override;

    void OnStart() override;

private:
    /// The handle is at the top, and nobody hangs in it.
    void ComeBack();
    void SocketRemoved(SocketBase*, SocketHandlerBase* rider);
    CharacterController* FindRider() const;
    std::vector<Draggable*> FindHarnesses(const CharacterController& wearer) const;
    void TakeHarnessOff(const CharacterController& wearer) const;
    void PutHarnessOn(const CharacterController& wearer);

    Ref<RoomNavigator> _roomNavigator;
    bool _isLeaving = false;  // the rider goes to the other room as he is
};

}  // namespace Framework::Custom
