#pragma once

#include "rules/conditions/RawConditions.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Limits how many things of one kind a socket holds. It can also let a thing only touch the socket: that does whatever
/// it does with a thing it receives, but the thing is out again at once.
class DraggableSocketExclusive : public Behaviour {
public:
    Event<DraggableSocketExclusive*, Socket*> onReceived, onRemoved;
    FrameworkEventTransform Received, Removed;
    /// The kinds of sockets that this is about.
    std::vector<Ref<SocketTag>> socketTags;
    /// Things that share any of these are of one kind.
    std::vector<Ref<KeyTag>> keyTags;
    /// 0: no socket ever takes the thing, whatever its kind. Below 0: any number.
    int32_t limit = 1;
    /// It only touches the socket, which may be full.
    bool outOfSocket = false;
    /// Asked with the thing as the source and the socket as the target.
    Actions::RawConditions::Block conditions;

    bool ShouldBeReceived(Socket* socket, const ZoneEventData*, const DraggableEventData*);
    /// How many of its kind the socket holds, itself included.
    int CheckForExclusives(const Socket& socket) const;
    bool CheckForKeyTags(const std::vector<Ref<KeyTag>>& tags) const;

    void OnCreate() override;

private:
    bool Concerns(const Socket* socket) const { return IsActiveAndEnabled() && socket && socket->HasTag(socketTags); }
    void HandleBeforeTry(Socket* socket);
    void HandleAfterTry(Socket* socket);
    void HandleReceived(Socket* socket);
    void HandleRemoved(Socket* socket);

    Ref<DraggableSocketHandler> _handler;
    /// Whose capacity is lifted at the moment, and what it was.
    Ref<Socket> _lifted;
    int32_t _overridenSocketMax = 0;
};

}  // namespace Framework::Custom
