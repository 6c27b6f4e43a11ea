#include "gadgets/common/ConstantSimpleSpawner.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void ConstantSimpleSpawner::OnStart() {
    SimpleSpawner::OnStart();
    if (spawnOptions == SpawnOptions::AutoSpawn)
        CallLater(&ConstantSimpleSpawner::SpawnNext, spawnTimeLimit);
    else
        SpawnNext();
}

void ConstantSimpleSpawner::SpawnNext() {
    const bool isInstant = spawnOptions == SpawnOptions::InstantSpawn;
    if (isInstant && LastSpawned) return;
    SpawnItem();
    if (isInstant && LastSpawned) return;
    // The time counts from the last copy on: frames are never quite as long as expected.
    const float wait = GetSecondsToWait();
    CallLater(&ConstantSimpleSpawner::SpawnNext, wait > 0 ? wait : std::max(spawnTimeLimit, isInstant ? 1.f : 0.f));
}

void ConstantSimpleSpawner::SpawnNextSoon() {
    if (spawnOptions != SpawnOptions::InstantSpawn) return;
    CallAnew(&ConstantSimpleSpawner::SpawnNext, std::max(GetSecondsToWait(), 0.f) + 0.01f);
}

void ConstantSimpleSpawner::SpawnedDraggable_OnPointerDrag(DragInputData inputData) {
    SimpleSpawner::SpawnedDraggable_OnPointerDrag(inputData);
    LastSpawned = nullptr;
    SpawnNextSoon();
}

void ConstantSimpleSpawner::Watch(Draggable& draggable) {
    SimpleSpawner::Watch(draggable);
    draggable.onDestroyed.Add(this, &ConstantSimpleSpawner::SpawnNextSoon);
}

}  // namespace Framework::Custom
