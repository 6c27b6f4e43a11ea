/*
 * Keeps the two uses of the board apart: while the board itself sits in a socket, the collider of
 * its deck is off, and while a rider is on the deck, four of the board's own socket tags are off.
 * OnStart finds the parts and hooks up the events that switch both. Flips and scale resets go on
 * to the deck's socket, so that what hangs below it turns too.
 */
#include "travel/Skateboard.h"

#include "framework/core/SocketTagValues.h"
#include "parts/Limbs.h"

namespace Framework::Custom {

void Skateboard::OnStart() {
    _socket = GetComponentInChildren<Socket>(Include::Inactive);
    DraggableSlideOnCollider::OnStart();
    _socketHandler = GetComponent<DraggableSocketHandler>();
    if (_socketHandler) {
        _socketHandler->onReceivedBySocket.Add(this, &Skateboard::ReceivedBySocket);
        _socketHandler->onRemovedFromSocket.Add(this, &Skateboard::RemovedFromSocket);
    }
    // Without a deck the board keeps its base behaviour; the other methods check for the missing
    // socket or collider.
    if (!_socket) return;
    _socketCollider = _socket->GetComponent<BoxCollider2D>();
    _socket->onReceivedHandlerBase.Add(this, &Skateboard::SocketReceived);
    _socket->onRemovedHandlerBase.Add(this, &Skateboard::SocketRemoved);
    // Somebody was on it when the room was saved.
    if (auto* limbs = _socket->GetComponentInChildren<Limbs>(Include::Inactive)) limbs->SetFreeze(true);
}

void Skateboard::FlipX() {
    DraggableSlideOnCollider::FlipX();
    if (_socket && GetSpritesTransform()) _socket->GetTransform().SetLocalScale(GetSpritesTransform()->GetLocalScale());
}

void Skateboard::ResetScale() {
    DraggableSlideOnCollider::ResetScale();
    if (_socket) _socket->GetTransform().SetLocalScale(socketScale);
}

void Skateboard::SetDeckOpen(bool isOpen) {
    if (_socketCollider) _socketCollider->SetEnabled(isOpen);
}

void Skateboard::SocketRemoved(SocketBase*, SocketHandlerBase* rider) {
    // The tags come back even when the event names no rider.
    SetCarriable(true);
    auto* limbs = rider ? rider->GetComponentInChildren<Limbs>(Include::Inactive) : nullptr;
    if (limbs) limbs->SetFreeze(false);
}

void Skateboard::SetCarriable(bool isCarriable) {
    if (!_socketHandler) return;
    for (const char* key : {"CHARACTER_HAND_LEFT", "CHARACTER_HAND_RIGHT", "SHELF", "SANITARY_TRASHCAN"})
        _socketHandler->SetActiveTagData(SocketTagValues::GetSocketTag(key), isCarriable);
}

}  // namespace Framework::Custom
