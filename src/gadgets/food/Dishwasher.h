#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Holds plates, food trays and cups, and nothing else. Nothing can be put onto them meanwhile.
class Dishwasher : public Behaviour {
public:
    /// The rack.
    Ref<Socket> socket;
    Ref<KeyTag> plateKeyTag;

    /// Takes away what was left on the plates and in the cups.
    WIRED void CleanPlates();

    void OnStart() override;

private:
    void Socket_onReceivedHandlerBase(SocketBase* rack, SocketHandlerBase* item);
    void Socket_onRemovedHandlerBase(SocketBase*, SocketHandlerBase* item) { EnableColliders(item); }
    void DisableColliders(SocketHandlerBase* item) { SetSocketsOpen(*item, false); }
    void EnableColliders(SocketHandlerBase* item) { SetSocketsOpen(*item, true); }
    static void SetSocketsOpen(const SocketHandlerBase& item, bool open);
    bool IsDish(const SocketHandlerBase& item) const;
};

}  // namespace Framework::Custom
