#include "rooms/navigation/RoomItemReceiver.h"

#include "framework/core/Debug.h"
#include "rooms/navigation/RoomItemTransferTagHolder.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {
namespace {

std::vector<Ref<RoomItemReceiver>> receivers;  // in the order of their creation

}  // namespace

void RoomItemReceiver::OnCreate() { receivers.push_back(this); }
/// They live and end together, with their room.
void RoomItemReceiver::OnDestroy() { receivers.clear(); }

bool RoomItemReceiver::TryToSpawn(RoomItemTransferTagHolder& holder) {
    for (const Ref<RoomItemReceiver>& receiver : Live(std::vector(receivers))) {
        if (receiver->originalRoomName != holder.originalRoomName) continue;
        receiver->Spawn(holder);
        return true;
    }
    return false;
}

void RoomItemReceiver::Spawn(RoomItemTransferTagHolder& holder) {
    auto* draggable = holder.GetComponent<Draggable>();
    if (receiveBehaviour == ReceiveBehaviour::AddToSocket) {
        if (socket)
            socket->TryToReceive(&holder.GetGameObject());
        else
            Debug::LogWarning(GetType().fullName + " ReceiveBehaviour set to AddToSocket but no socket defined!", this);
    } else if (receiveBehaviour == ReceiveBehaviour::SetPosition) {
        holder.GetTransform().SetPosition(GetTransform().GetPosition());
        if (beginFall && draggable)
            draggable->BeginFall();
        else if (beginFall)
            Debug::LogWarning(GetType().fullName + " beginFall checked but no draggable!", this);
    }
    OnItemSpawned(draggable);
    if (draggable) ItemSpawned.Invoke(&draggable->GetTransform());
}

}  // namespace Framework::Core::Rooms
