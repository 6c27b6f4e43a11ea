#include "travel/Skateboard.h"

#include "framework/core/SocketTagValues.h"
#include "parts/Limbs.h"

namespace Framework::Custom {

void Skateboard::OnStart() {
    socket = GetComponentInChildren<Socket>(Include::Inactive);
    DraggableSlideOnCollider::OnStart();
    socketHandler = GetComponent<DraggableSocketHandler>();
    if (socketHandler) {
        socketHandler->onReceivedBySocket.Add(this, &Skateboard::ReceivedBySocket);
        socketHandler->onRemovedFromSocket.Add(this, &Skateboard::RemovedFromSocket);
    }
    if (!socket) return;
    socketCollider = socket->GetComponent<BoxCollider2D>();
    socket->onReceivedHandlerBase.Add(this, &Skateboard::SocketReceived);
    socket->onRemovedHandlerBase.Add(this, &Skateboard::SocketRemoved);
    // Somebody was on it when the room was saved.
    if (auto* limbs = socket->GetComponentInChildren<Limbs>(Include::Inactive)) limbs->SetFreeze(true);
}

void Skateboard::FlipX() {
    DraggableSlideOnCollider::FlipX();
    if (socket && GetSpritesTransform()) socket->GetTransform().SetLocalScale(GetSpritesTransform()->GetLocalScale());
}

void Skateboard::ResetScale() {
    DraggableSlideOnCollider::ResetScale();
    if (socket) socket->GetTransform().SetLocalScale(socketScale);
}

void Skateboard::SetDeckOpen(bool isOpen) {
    if (socketCollider) socketCollider->SetEnabled(isOpen);
}

void Skateboard::SocketRemoved(SocketBase*, SocketHandlerBase* rider) {
    SetCarriable(true);
    auto* limbs = rider ? rider->GetComponentInChildren<Limbs>(Include::Inactive) : nullptr;
    if (limbs) limbs->SetFreeze(false);
}

void Skateboard::SetCarriable(bool isCarriable) {
    if (!socketHandler) return;
    for (const char* key : {"CHARACTER_HAND_LEFT", "CHARACTER_HAND_RIGHT", "SHELF", "SANITARY_TRASHCAN"})
        socketHandler->SetActiveTagData(SocketTagValues::GetSocketTag(key), isCarriable);
}

}  // namespace Framework::Custom
