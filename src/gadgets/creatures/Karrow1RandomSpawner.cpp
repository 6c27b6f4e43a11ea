#include "gadgets/creatures/Karrow1RandomSpawner.h"

#include "engine/core/World.h"

namespace Framework::Custom {

void Karrow1RandomSpawner::OnStart() {
    if (timeToWait > 0) CallRepeatedly(&Karrow1RandomSpawner::Spawn, timeToWait, timeToWait);
}

void Karrow1RandomSpawner::Spawn() {
    if (!spawner || positions.empty()) return;
    spawner->spawnTransform = World::Get().random.Pick(positions);
    spawner->SpawnItem();
}

}  // namespace Framework::Custom
