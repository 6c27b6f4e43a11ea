#include "gadgets/common/ConstantSimpleSpawner.h"

namespace Framework::Custom {

void ConstantSimpleSpawner::OnStart() {
    SimpleSpawner::OnStart();
    if (spawnOptions == SpawnOptions::AutoSpawn)
        CallRepeatedly(&ConstantSimpleSpawner::SpawnNext, spawnTimeLimit, spawnTimeLimit);
    else
        SpawnNext();
}

void ConstantSimpleSpawner::SpawnNext() {
    if (spawnOptions == SpawnOptions::InstantSpawn && LastSpawned) return;
    SpawnItem();
    // Something else lies in its place.
    if (spawnOptions == SpawnOptions::InstantSpawn && !LastSpawned)
        CallLater(&ConstantSimpleSpawner::SpawnNext, std::max(spawnTimeLimit, 1.f));
}

void ConstantSimpleSpawner::SpawnNextSoon() {
    if (spawnOptions != SpawnOptions::InstantSpawn) return;
    CancelCalls(&ConstantSimpleSpawner::SpawnNext);
    CallLater(&ConstantSimpleSpawner::SpawnNext, std::max(GetSecondsToWait(), 0.f) + 0.01f);
}

void ConstantSimpleSpawner::SpawnedDraggable_OnPointerDrag(DragInputData inputData) {
    SimpleSpawner::SpawnedDraggable_OnPointerDrag(inputData);
    LastSpawned = nullptr;
    SpawnNextSoon();
}

void ConstantSimpleSpawner::Watch(Draggable& draggable) {
    SimpleSpawner::Watch(draggable);
    draggable.onDestroyed.Add(this, &ConstantSimpleSpawner::HandleDestroyed);
}

// Nobody took it in time.
void ConstantSimpleSpawner::HandleDestroyed(Draggable*) { SpawnNextSoon(); }

}  // namespace Framework::Custom
