#include "travel/DraggableTransferOut.h"

#include "touch/sockets/DraggableSocketHandler.h"
#include "travel/DraggableTransferIn.h"

namespace Framework::Custom {

void DraggableTransferOut::OnCreate() {
    if (GameObject* place = roomSpawnPointReference.GetGameObject())
        for (Rooms::RoomSpawnPoint* point : place->GetComponentsInChildren<Rooms::RoomSpawnPoint>()) {
            _roomSpawnPoints.emplace_back(point);
            point->OnItemSpawned.Add(this, &DraggableTransferOut::HandleItemSpawned);
        }
    if (actionSpriteAnimator) actionSpriteAnimator->OnAnimationExecuteEnd.Add(this, &DraggableTransferOut::HandOver);
}

void DraggableTransferOut::HandleItemSpawned(Draggable* item) {
    if (!item) return;
    const std::string name = item->GetName();
    const size_t end = name.find(DraggableTransferIn::TransferSufix);
    if (end == std::string::npos) return;
    item->GetGameObject().SetName(name.substr(0, end));
    // What finds no place there lies on the floor.
    if (!behindDoorSocket || !behindDoorSocket->TryToReceive(&item->GetGameObject())) item->BeginFall();
}

void DraggableTransferOut::HandOver() {
    if (!behindDoorSocket || !trolleySocket) return;
    const auto items = behindDoorSocket->GetElements();
    behindDoorSocket->TryToRemoveAll(false, false);
    for (const Ref<SocketHandlerBase>& item : Live(items)) {
        if (item->InSocket() || trolleySocket->TryToReceive(item.Get(), nullptr, nullptr, nullptr)) continue;
        // A full trolley: it must not stay behind the hatch, where it belongs to nobody.
        item->GetTransform().SetParent(nullptr);
        item->DropInFront(trolleySocket->zone.Get());
    }
}

bool DraggableTransferOut::IsKeeping(const Draggable& thing) const {
    const auto* handler = thing.GetComponent<DraggableSocketHandler>();
    return handler && behindDoorSocket && handler->GetCurrentSocket() == behindDoorSocket.Get();
}

}  // namespace Framework::Custom
