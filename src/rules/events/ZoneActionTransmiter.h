#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Actions {

/// The same as `SocketActionTransmiter` for what is carried into a zone, or out of it.
class ZoneActionTransmiter final : public Behaviour {
public:
    Ref<Zone> zone;
    /// When there are any, only things that fit one of these kinds count.
    std::vector<Ref<SocketTag>> tags;
    /// A thing that was just taken out of a socket doesn't come in, until something leaves.
    bool ignoreAfterRemovedFromSocket = true;
    FrameworkEvent OnZoneEnter, OnZoneExit;

    void OnStart() override;

private:
    void Entered(ZoneEventData& zone, DraggableEventData& thing);
    void Left(ZoneEventData& zone, DraggableEventData& thing);
    bool PointAt(const FrameworkEvent& event, SocketHandlerBase* item);
    void TakenOut(Socket*) { _removingFromSocket = true; }

    bool _removingFromSocket = false;
};

}  // namespace Framework::Actions
