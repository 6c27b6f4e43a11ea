#include "rooms/navigation/RoomItemSender.h"

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "framework/core/ComeToRest.h"
#include "rooms/Room.h"
#include "rooms/RoomManager.h"
#include "rooms/navigation/RoomItemTransferTagHolder.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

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

}  // namespace Framework::Core::Rooms
