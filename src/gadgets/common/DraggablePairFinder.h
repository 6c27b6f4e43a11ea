#pragma once

#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Finds its partner: when the thing is put into a socket of something that is carried around, it looks for one with
/// the same identifier in the other sockets there. Both are told when they meet and when they part.
class DraggablePairFinder : public Behaviour {
public:
    /// The kinds of sockets that start the search, and those that are searched.
    std::vector<Ref<SocketTag>> triggeringSocketTags, searchedSocketTags;
    Ref<KeyTag> identifierKeyTag;
    // They tell where the partner is.
    FrameworkEventTransform PairFound, PairLost;
    Event<Transform*> OnPairFound, OnPairLost;
    Ref<DraggablePairFinder> foundPair;

    void OtherPairFoundUs(DraggablePairFinder& other);
    void OtherPairLostUs();

    void OnCreate() override;

private:
    void HandleReceived(Socket* socket);
    void HandleRemoved(Socket* socket);
    Draggable* GetFirstDraggableParent() const;

    Ref<DraggableSocketHandler> _draggableSocketHandler;
};

}  // namespace Framework::Custom
