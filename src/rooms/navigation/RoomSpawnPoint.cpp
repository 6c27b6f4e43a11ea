#include "rooms/navigation/RoomSpawnPoint.h"

#include "rooms/RoomManager.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {
namespace {

std::vector<Ref<RoomSpawnPoint>> spawnPoints;  // in the order of their creation

}  // namespace

void RoomSpawnPoint::OnCreate() { spawnPoints.push_back(this); }
void RoomSpawnPoint::OnDestroy() {
    std::erase_if(spawnPoints, [this](const Ref<RoomSpawnPoint>& point) { return !point || point == this; });
}

bool RoomSpawnPoint::TryToSpawn(GoToSpawnPoint& item) {
    if (!item.spawnFromRoom) return false;
    RoomSpawnPoint* best = nullptr;
    for (const Ref<RoomSpawnPoint>& point : Live(spawnPoints)) {
        if (!point->originalRoom || point->originalRoom->GetRoomIdentifier() != item.spawnFromRoom->GetRoomIdentifier())
            continue;
        const bool isReached = point->IsReached();
        if (!best || isReached) best = point.Get();
        if (isReached) break;
    }
    if (best) best->Spawn(item);
    return best != nullptr;
}

/// The street ends earlier or later, depending on the apps that there are.
bool RoomSpawnPoint::IsReached() const {
    auto* rooms = FindManager<RoomManager>();
    const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    const float x = GetTransform().GetPosition().x;
    return !room || (x >= room->LeftLimit && x <= room->RightLimit);
}

void RoomSpawnPoint::Spawn(GoToSpawnPoint& item) {
    item.GetTransform().SetPosition(GetTransform().GetPosition());
    auto* draggable = item.GetComponent<Draggable>();
    if (!draggable) return;
    if (beginFall) draggable->BeginFall();
    OnItemSpawned(draggable);
    ItemSpawned.Invoke(&draggable->GetTransform());
}

}  // namespace Framework::Core::Rooms
