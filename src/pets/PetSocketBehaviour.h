#pragma once

#include "pets/PetBehaviour.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Sits down on a seat, sleeps in a basket, hangs in somebody's hand.
class PetSocketBehaviour : public PetBehaviour, public IPetSocketBehaviour {
public:
    PetSocketBehaviour(PetBase& pet, DraggableSocketHandler* handler);

    bool IsSittingSocket(const Socket& socket) const override;
    bool IsSleepingSocket(const Socket& socket) const override;
    bool IsCharacterHandSocket(const Socket& socket) const;

    void SocketHandler_OnReceivedBySocket(Socket* socket) override;
    void SocketHandler_OnRemovedFromSocket(Socket*) override { pet.ChangeState(StateType::Standing); }
    void SocketHandler_OnOverSocketEnter(SocketBase*, const ZoneEventData*, const DraggableEventData*) override {}
    void SocketHandler_OnOverSocketExit(SocketBase*, const ZoneEventData*, const DraggableEventData*) override {}
    // For those who wire them: what is carried in the mouth keeps everything else out of it.
    void MouthAccessorySocket_onReceivedHandlerBase(SocketBase*, SocketHandlerBase*) override { pet.DisableMouth(); }
    void MouthAccessorySocket_onRemovedHandlerBase(SocketBase*, SocketHandlerBase*) override { pet.EnableMouth(); }

    /// Takes no notice of sockets any more.
    void Dispose() { _subscriptions.clear(); }

protected:
    Ref<DraggableSocketHandler> socketHandler;

private:
    std::vector<Subscription> _subscriptions;
};

}  // namespace Framework::Custom
