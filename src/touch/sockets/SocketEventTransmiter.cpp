/*
 * Passes hover events on from a carrier to what it carries. OnStart listens to the handler found
 * among the parents, and Enter, Exit, Drag and Stay each hand their own step to Transmit, which
 * calls it on the draggable handlers held in the socket beside this component. Both the handler
 * and the socket must be there, or no listener is added.
 */
#include "touch/sockets/SocketEventTransmiter.h"

#include "framework/core/Debug.h"

namespace Framework::Core::Sockets {

void SocketEventTransmiter::OnStart() {
    auto* handler = GetComponentInParent<DraggableSocketHandler>(Include::Inactive);
    if (!handler) return Debug::LogError(ToText() + " Requires a DraggableSocketHandler!", this);
    _targetSocket = GetComponent<Socket>();
    if (!_targetSocket) return Debug::LogError(ToText() + " Requires a Socket!", this);

    _draggableHandler = handler;
    handler->onOverSocketEnter.Add(this, &SocketEventTransmiter::Enter);
    handler->onOverSocketExit.Add(this, &SocketEventTransmiter::Exit);
    handler->onOverSocketDrag.Add(this, &SocketEventTransmiter::Drag);
    handler->onOverSocketStay.Add(this, &SocketEventTransmiter::Stay);
}

void SocketEventTransmiter::Enter(SocketBase* socket, const ZoneEventData* zoneData,
                                  const DraggableEventData* draggableData) {
    Transmit(&SocketHandlerBase::OnOverSocketEnter, socket, zoneData, draggableData);
}
void SocketEventTransmiter::Exit(SocketBase* socket, const ZoneEventData* zoneData,
                                 const DraggableEventData* draggableData) {
    Transmit(&SocketHandlerBase::OnOverSocketExit, socket, zoneData, draggableData);
}
void SocketEventTransmiter::Drag(SocketBase* socket, const ZoneEventData* zoneData,
                                 const DraggableEventData* draggableData) {
    Transmit(&SocketHandlerBase::OnOverSocketDrag, socket, zoneData, draggableData);
}
void SocketEventTransmiter::Stay(SocketBase* socket, const ZoneEventData* zoneData,
                                 const DraggableEventData* draggableData) {
    Transmit(&SocketHandlerBase::OnOverSocketStay, socket, zoneData, draggableData);
}

// The step is a pointer to a virtual method of the base, so the call reaches the override of each
// held handler.
void SocketEventTransmiter::Transmit(HoverStep step, SocketBase* socket, const ZoneEventData* zoneData,
                                     const DraggableEventData* draggableData) {
    if (!IsEnabled() || !_targetSocket) return;
    // Works on a copy, so a held thing may leave the socket in answer to the call without
    // upsetting the loop.
    const auto held = _targetSocket->GetElements();
    for (const auto& element : held)
        if (auto* handler = Cast<DraggableSocketHandler>(element.Get()))
            (handler->*step)(socket, zoneData, draggableData);
}

}  // namespace Framework::Core::Sockets
