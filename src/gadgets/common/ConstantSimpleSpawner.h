#pragma once

#include "gadgets/common/SimpleSpawner.h"
#include "touch/InputData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Makes copies by itself.
class ConstantSimpleSpawner : public SimpleSpawner {
public:
    enum class SpawnOptions {
        InstantSpawn = 0,  // one is always ready: when it is taken or has vanished, the next one comes
        AutoSpawn = 1      // one after another
    };
    SpawnOptions spawnOptions = SpawnOptions::InstantSpawn;

    void OnStart() override;

protected:
    void SpawnedDraggable_OnPointerDrag(DragInputData inputData) override;
    void Watch(Draggable& draggable) override;

private:
    void SpawnNext();
    void SpawnNextSoon();
};

}  // namespace Framework::Custom
