#include "rooms/navigation/RoomItemTransfer.h"

#include "engine/core/Guard.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Debug.h"
#include "rooms/RoomSaver.h"

namespace Framework::Core::Rooms {

void RoomItemTransfer::OnStart() { roomManager = FindManager<RoomManager>(); }

// Sending -----------------------------------------------------------------------------------------------------------

void RoomItemSender::OnStart() {
    RoomItemTransfer::OnStart();
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &RoomItemSender::Socket_onReceived);
    // The power may have gone while something was on its way in.
    if (autoTransfer) TranferItem();
}

void RoomItemSender::Socket_onReceived(Sockets::SocketBase*, Sockets::SocketHandlerBase*) {
    if (autoTransfer) TranferItem();
}

void RoomItemSender::TranferItem() {
    if (!socket || !roomManager || !roomManager->GetCurrentRoom()) return;
    const auto held = socket->GetElements();
    for (auto item = held.rbegin(); item != held.rend(); ++item) {
        if (!*item || !socket->TryToRemove(item->Get(), false, true)) continue;
        // What can't be sent falls out again.
        if (!Guarded(item->Get(), "A thing could not be sent to another room", [&] { Send((*item)->GetGameObject()); }))
            if (auto* draggable = (*item)->GetComponent<Draggable>()) draggable->BeginFall();
    }
}

void RoomItemSender::Send(GameObject& object) {
    Engine::KillTweens(object.GetTransform());
    object.GetTransform().SetParent(nullptr);
    // What can't be sent is saved here, wherever the chute stands.
    World::Get().scenes.MoveToScene(object, roomManager->GetCurrentRoom()->GetSaveScene());
    BringToRest(object);
    auto& holder = object.AddComponent<RoomItemTransferTagHolder>();
    holder.originalRoomName = roomManager->GetCurrentRoomName();
    holder.goToRoomName = goToRoomName;
    try {
        roomManager->GetCurrentRoom()->GetRoomSaver().MoveGameObjectToRoom(object, goToRoomName);
    } catch (...) {
        Object::DestroyNow(&holder);
        throw;
    }
}

// Arriving ----------------------------------------------------------------------------------------------------------

namespace {
std::vector<Ref<RoomItemReceiver>> receivers;  // in the order of their creation
}

void RoomItemReceiver::OnCreate() { receivers.push_back(this); }
/// They live and end together, with their room.
void RoomItemReceiver::OnDestroy() { receivers.clear(); }

bool RoomItemReceiver::TryToSpawn(RoomItemTransferTagHolder& holder) {
    for (const Ref<RoomItemReceiver>& receiver : std::vector(receivers)) {
        if (!receiver || receiver->originalRoomName != holder.originalRoomName) continue;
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
