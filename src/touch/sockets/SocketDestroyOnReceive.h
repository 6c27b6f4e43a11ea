#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// Makes away with whatever a socket receives, and with all that it carries: a bin, a mouth, a fire.
class SocketDestroyOnReceive : public Behaviour {
public:
    /// The first one here or below when left out.
    Ref<Socket> socket;
    /// The things don't come back.
    bool destroyForever = false;
    bool destroyInactiveChilds = false;
    /// Everything at once; otherwise one thing after the other.
    bool destroyInstant = true;
    /// Seconds.
    float childrenDestroyInterval = 0.5f;

    Event<Draggable*> OnItemBeforeDestroyed;
    FrameworkEventTransform ItemBeforeDestroyed;

    void DestroyItem(Draggable& draggable);
    /// No action of the thing points at the socket any more.
    void RemoveActionTargets(Draggable& draggable);

    void OnStart() override;

protected:
    virtual void Socket_ReceivingHandler(SocketBase* /*from*/, SocketHandlerBase* /*handler*/, ReceiveData* /*data*/) {}
    virtual void Socket_ReceivedHandler(SocketBase* from, SocketHandlerBase* handler);
    virtual void DispatchDestroyEvents(Draggable& draggable);
    virtual Routine IE_DestroyChildren();

private:
    void StartDestroying();

    SAVED std::vector<Ref<Draggable>> draggables;  // wait for their end
    RoutineHandle _destroying;
};

}  // namespace Framework::Core::Sockets
