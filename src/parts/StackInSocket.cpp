#include "parts/StackInSocket.h"

#include "rooms/RoomManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Only the last one can be touched.
static void SimulateLastOnly(const std::vector<Draggable*>& pile) {
    for (Draggable* thing : pile)
        if (Rigidbody2D* body = thing->draggableRigidbody2D.Get()) body->SetSimulated(thing == pile.back());
}

static std::vector<Draggable*> PileOf(const Socket& socket) {
    std::vector<Draggable*> pile;
    for (const Ref<SocketHandlerBase>& item : socket.GetElements())
        if (Draggable* thing = item ? item->GetComponent<Draggable>() : nullptr) pile.push_back(thing);
    return pile;
}

void StackInSocket::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomLoaded.Add(this, &StackInSocket::SetUpDraggablePositions);
}

void StackInSocket::OnStart() {
    if (!socket) return;
    socket->onReceivedHandlerBase.Add(this, &StackInSocket::HandleReceived);
    socket->onRemovedHandlerBase.Add(this, &StackInSocket::HandleRemoved);
}

void StackInSocket::SetUpDraggablePositions() {
    if (!socket) return;
    std::vector<Draggable*> pile = PileOf(*socket);
    if (pile.empty()) pile = socket->GetGameObject().GetComponentsInChildren<Draggable>();
    for (size_t i = 0; i < pile.size(); ++i) {
        const float lift = pile[i]->GetTransform().GetPosition().y - pile[i]->GetLowestPoint();
        if (pile[i]->sortingGroup) pile[i]->sortingGroup->SetSortingOrder(static_cast<int>(i));
        pile[i]->GetTransform().SetLocalPosition({0, lift + yDistance * static_cast<float>(i), 0});
    }
    SimulateLastOnly(pile);
    ShowMasks();
}

void StackInSocket::HandleReceived(SocketBase*, SocketHandlerBase* handler) {
    auto* thing = handler->GetComponent<Draggable>();
    if (!thing) return;
    const float lift = thing->GetTransform().GetPosition().y - thing->GetLowestPoint();
    const auto count = static_cast<float>(socket->GetCount());
    SimulateLastOnly(PileOf(*socket));
    if (thing->isRespawning) thing->initialLocalPosition = {0, lift + yDistance * count, 0};
    thing->GetTransform().SetLocalPosition({0, lift + yDistance * (count - 1), 0});
    ShowMasks();
}

void StackInSocket::HandleRemoved(SocketBase*, SocketHandlerBase*) {
    SimulateLastOnly(PileOf(*socket));
    ShowMasks();
}

void StackInSocket::ShowMasks() {
    for (size_t i = 0; i < maskRenderers.size(); ++i)
        if (maskRenderers[i]) maskRenderers[i]->GetGameObject().SetActive(static_cast<int>(i) < socket->GetCount());
}

}  // namespace Framework::Custom
