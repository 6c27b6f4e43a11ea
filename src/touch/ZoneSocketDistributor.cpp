#include "touch/ZoneSocketDistributor.h"

#include "engine/core/World.h"
#include "touch/Draggable.h"

namespace Framework::Core {

using namespace Sockets;

void ZoneSocketDistributor::OnStart() {
    if (firstStart) return;
    firstStart = true;
    const std::vector<Socket*> found = GetGameObject().GetComponentsInChildren<Socket>(Include::Inactive);
    sockets.assign(found.begin(), found.end());
}

void ZoneSocketDistributor::OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled() || sockets.empty()) return;
    auto* handler = draggableData.draggable->GetComponent<SocketHandlerBase>();
    if (!handler) return;
    Socket* current = handler->GetCurrentSocket();
    if (current && std::find(sockets.begin(), sockets.end(), current) != sockets.end())
        current->TryToRemove(handler, false, false);

    switch (distributeSettings) {
        case DistributeSettings::FirstFree:
            return ReceiveFirstFree(*handler, zoneData, draggableData);
        case DistributeSettings::Random:
            return ReceiveRandom(*handler, zoneData, draggableData);
        case DistributeSettings::Closest:
            return ReceiveClosest(*handler, zoneData, draggableData);
    }
}

void ZoneSocketDistributor::ReceiveFirstFree(SocketHandlerBase& handler, ZoneEventData& zoneData,
                                             DraggableEventData& draggableData) {
    for (const Ref<Socket>& socket : Live(sockets))
        if (socket->CanReceive(&handler, &zoneData, &draggableData, nullptr) &&
            socket->TryToReceive(&handler, &zoneData, &draggableData, nullptr))
            return;
}

void ZoneSocketDistributor::ReceiveRandom(SocketHandlerBase& handler, ZoneEventData& zoneData,
                                          DraggableEventData& draggableData) {
    std::vector<Ref<Socket>> untried = sockets;
    while (!untried.empty()) {
        const int index = World::Get().random.Integer(0, static_cast<int>(untried.size()));
        const Ref<Socket> socket = untried[index];
        untried.erase(untried.begin() + index);
        if (socket && socket->TryToReceive(&handler, &zoneData, &draggableData, nullptr)) return;
    }
}

void ZoneSocketDistributor::ReceiveClosest(SocketHandlerBase& handler, ZoneEventData& zoneData,
                                           DraggableEventData& draggableData) {
    constexpr float kTooFar = 100;
    const Vector3 place = handler.GetTransform().GetPosition();
    std::vector<Ref<Socket>> candidates = sockets;
    while (true) {
        auto closest = candidates.end();
        float distance = kTooFar;
        for (auto candidate = candidates.begin(); candidate != candidates.end(); ++candidate) {
            if (!*candidate || !(*candidate)->CanReceive(&handler, &zoneData, &draggableData, nullptr)) continue;
            const float itsDistance = Distance(place, (*candidate)->GetTransform().GetPosition());
            if (itsDistance >= distance) continue;
            distance = itsDistance;
            closest = candidate;
        }
        if (closest == candidates.end()) return;
        const Ref<Socket> socket = *closest;
        candidates.erase(closest);
        if (socket->TryToReceive(&handler, &zoneData, &draggableData, nullptr)) return;
    }
}

}  // namespace Framework::Core
