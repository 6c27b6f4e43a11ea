#pragma once

#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Sockets {

/// For things that hold others, such as a tray: while they are carried over a socket, what they hold hears of it too.
class SocketEventTransmiter final : public Behaviour {
public:
    void OnStart() override;

private:
    using HoverStep = void (SocketHandlerBase::*)(SocketBase*, const ZoneEventData*, const DraggableEventData*);
    void Transmit(HoverStep step, SocketBase* socket, const ZoneEventData* zoneData,
                  const DraggableEventData* draggableData);

    void Enter(SocketBase* socket, const ZoneEventData* zoneData, const DraggableEventData* draggableData);
    void Exit(SocketBase* socket, const ZoneEventData* zoneData, const DraggableEventData* draggableData);
    void Drag(SocketBase* socket, const ZoneEventData* zoneData, const DraggableEventData* draggableData);
    void Stay(SocketBase* socket, const ZoneEventData* zoneData, const DraggableEventData* draggableData);

    Ref<DraggableSocketHandler> _draggableHandler;
    Ref<Socket> _targetSocket;
};

}  // namespace Framework::Core::Sockets
