#include "testtools/RespawnDraggablesTestModule.h"

namespace Framework::FrameworkTests {

std::vector<Ref<Draggable>> RespawnDraggablesTestModule::GetRespawningDraggables() const {
    std::vector<Ref<Draggable>> items = GetEveryLegitDraggableFromScene();
    std::erase_if(items, [](const Ref<Draggable>& item) { return !item->isRespawning; });
    return items;
}

void RespawnDraggablesTestModule::ForceRespawnDraggables(const std::vector<Ref<Draggable>>& items) {
    for (const Ref<Draggable>& item : items) {
        if (item) item->TryToRespawn(true);
        if (item) item->isRespawning = false;
    }
}

}  // namespace Framework::FrameworkTests
