#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Core {

/// A zone that hands what is let go over it to one of its sockets.
class ZoneSocketDistributor : public Zone {
public:
    enum class DistributeSettings { Closest, FirstFree, Random };

    DistributeSettings distributeSettings = DistributeSettings::Closest;
    /// All that stand below it when it starts for the first time.
    std::vector<Ref<Sockets::Socket>> sockets;
    bool firstStart = false;

    void OnStart() override;
    void OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) override;

private:
    void ReceiveClosest(Sockets::SocketHandlerBase& handler, ZoneEventData& zoneData,
                        DraggableEventData& draggableData);
    void ReceiveFirstFree(Sockets::SocketHandlerBase& handler, ZoneEventData& zoneData,
                          DraggableEventData& draggableData);
    void ReceiveRandom(Sockets::SocketHandlerBase& handler, ZoneEventData& zoneData, DraggableEventData& draggableData);
};

}  // namespace Framework::Core
