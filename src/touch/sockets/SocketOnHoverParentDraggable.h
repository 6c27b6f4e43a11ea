#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Core::Sockets {

/// Takes things of some kinds along while they are held over the socket beside it: a belt, a lift.
class SocketOnHoverParentDraggable : public Behaviour {
public:
    std::vector<Ref<KeyTag>> keyTags;
    // They tell where the thing is.
    FrameworkEventTransform DraggableBecameChild, DraggableLeft;

    bool KeyTagMatches(const KeyTag* tag) const;
    void RemoveDraggableFromChilds(Draggable& draggable);
    WIRED void UnParentCurrentDraggables();

    void OnStart() override;

private:
    void Socket_Entering(SocketBase* from, SocketHandlerBase* item, const ZoneEventData* zoneData,
                         const DraggableEventData* draggableData);
    void Socket_Exiting(SocketBase* from, SocketHandlerBase* item, const ZoneEventData* zoneData,
                        const DraggableEventData* draggableData);

    Ref<Socket> _socket;
    std::vector<Ref<Draggable>> hoveringDraggables;
};

}  // namespace Framework::Core::Sockets
