#pragma once

#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Comes in pairs: when a socket takes the thing, copies of it go into the linked sockets around, as a glove that is
/// put on one hand is on both. Whoever takes one off has the thing itself in the hand, and the others are gone.
class DraggableTwins : public Behaviour {
public:
    /// The kinds of sockets that get a twin.
    std::vector<Ref<SocketTag>> cloneSockets;
    /// The kinds of sockets that start this; none means any.
    std::vector<Ref<SocketTag>> originalSocketTags;
    /// How far above the socket the search for the others begins.
    int32_t nthSocketParent = 0;
    Ref<SocketHandlerBase> socketHandlerBase;
    std::vector<Ref<DraggableTwins>> clones;
    /// On a twin: whose it is.
    Ref<DraggableTwins> original;

    bool InstantiateTwinInSocket(Socket* socket);
    /// Silently: the sockets just forget them.
    void DestroyClones(bool silent);
    /// Puts another copy beside each twin, which is its own from then on.
    void InstantiateClones();

    void OnCreate() override;

protected:
    virtual void Draggable_ReceivedBySocket(Socket* socket);
    virtual void FindSocketAndInstantiate(Socket* socket);
    virtual void Draggable_RemovedFromSocket(Socket* socket);

private:
    void ListenToReceived();
    /// The child holds a twin, and gets the thing itself.
    void TakeOriginalOut();
};

}  // namespace Framework::Custom
