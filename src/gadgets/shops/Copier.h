#pragma once

#include "gadgets/common/SimpleSpawner.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Copies letters, photos and drawings. Its glass takes nothing else: papers are known by a tag with "PaperKey" in its
/// name, in their `DataHolderKeyTag`.
class Copier final : public Behaviour {
public:
    /// Makes the copies. It is told what to copy.
    Ref<SimpleSpawner> spawner;
    /// The glass.
    Ref<Sockets::Socket> socket;
    /// The tray.
    Ref<Sockets::Socket> spawnInSocket;

    /// Copies the paper that has lain on the glass the longest.
    WIRED void CopyObject();

    void OnStart() override;

private:
    bool TakesPaper(Sockets::SocketHandlerBase* handler, const ZoneEventData*, const DraggableEventData*) {
        return IsPaper(handler);
    }
    static bool IsPaper(Sockets::SocketHandlerBase* handler);
};

}  // namespace Framework::Custom
