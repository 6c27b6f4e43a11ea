#include "travel/DraggableTransferIn.h"

#include "engine/tween/TransformTweens.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void DraggableTransferIn::OnStart() {
    if (roomManager) roomManager->OnRoomBeforeSave.Add(this, &DraggableTransferIn::SendAll);
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &DraggableTransferIn::Received);
    socket->onRemovedHandlerBase.Add(this, &DraggableTransferIn::Removed);
    // The power may have gone while they slid. The child is not taken along.
    const auto held = socket->GetElements();
    for (const Ref<SocketHandlerBase>& item : Live(held)) TransferDraggableInRoom(item->GetComponent<Draggable>());
}

void DraggableTransferIn::Received(SocketBase*, SocketHandlerBase* item) {
    auto* draggable = item->GetComponent<Draggable>();
    if (!draggable || item->GetName().find("Preview") != std::string::npos) return;
    draggablesInSocket.emplace_back(draggable);
    TweenLocalPosition(item->GetTransform(), moveOffset, static_cast<float>(moveSpeed))
        .OnComplete(this, [this, sliding = Ref<Draggable>(draggable)] {
            if (sliding) EnableAndTransferDraggable(*sliding);
        });
}

void DraggableTransferIn::Removed(SocketBase*, SocketHandlerBase* item) {
    auto* draggable = item->GetComponent<Draggable>();
    if (!draggable || !std::erase(draggablesInSocket, draggable)) return;
    KillTweens(item->GetTransform());
}

void DraggableTransferIn::EnableAndTransferDraggable(Draggable& draggable) {
    const Ref<Draggable> item = &draggable;
    const std::string name = draggable.GetName();
    draggable.GetGameObject().SetName(name + std::string(TransferSufix));
    const bool isGone = TransferDraggableInRoom(&draggable);
    std::erase(draggablesInSocket, item);
    if (isGone) {
        if (roomManager) roomManager->SaveUnloadAndGoToRoom(goToRoom, roomPosition);
    } else if (item) {
        item->GetGameObject().SetName(name);
        if (auto* handler = item->GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(true);
    }
}

/// The room is saved while they slide: by then nothing may be on its way any more.
void DraggableTransferIn::SendAll() {
    for (const Ref<Draggable>& sliding : Live(std::vector(draggablesInSocket))) EnableAndTransferDraggable(*sliding);
    draggablesInSocket.clear();
}

}  // namespace Framework::Custom
