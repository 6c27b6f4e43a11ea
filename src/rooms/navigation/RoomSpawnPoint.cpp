#include "rooms/navigation/RoomSpawnPoint.h"

#include "rooms/navigation/GoToSpawnPoint.h"

namespace Framework::Core::Rooms {
namespace {

std::vector<Ref<RoomSpawnPoint>> spawnPoints;  // in the order of their creation

}  // namespace

void RoomSpawnPoint::OnCreate() { spawnPoints.push_back(this); }
/// They live and end together, with their room.
void RoomSpawnPoint::OnDestroy() { spawnPoints.clear(); }

bool RoomSpawnPoint::TryToSpawn(GoToSpawnPoint& item) {
    if (!item.spawnFromRoom) return false;
    for (const Ref<RoomSpawnPoint>& point : std::vector(spawnPoints)) {
        if (!point || !point->originalRoom ||
            point->originalRoom->GetRoomIdentifier() != item.spawnFromRoom->GetRoomIdentifier())
            continue;
        point->Spawn(item);
        return true;
    }
    return false;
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
