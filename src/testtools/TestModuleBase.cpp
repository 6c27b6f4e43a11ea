#include "testtools/TestModuleBase.h"

#include "characters/CharacterController.h"
#include "engine/core/World.h"
#include "framework/core/SocketTagValues.h"

namespace Framework::FrameworkTests {

std::vector<Ref<Draggable>> TestModuleBase::GetEveryDraggableFromScene() {
    std::vector<Ref<Draggable>> items;
    for (Draggable* item : World::Get().scenes.FindAll<Draggable>(Include::Inactive))
        if (item->supportCollider && item->supportCollider->IsEnabled()) items.emplace_back(item);
    return items;
}

std::vector<Ref<Draggable>> TestModuleBase::GetEveryLegitDraggableFromScene() {
    using Custom::CharacterController;
    std::vector<Ref<Draggable>> items = GetEveryDraggableFromScene();
    std::erase_if(items, [](const Ref<Draggable>& item) {
        return item->GetComponentInChildren<CharacterController>(Include::Inactive) ||
               item->GetComponentInParent<CharacterController>();
    });
    return items;
}

bool TestModuleBase::IsDisposable(const Draggable& item) {
    auto* handler = item.GetComponent<DraggableSocketHandler>();
    return handler && handler->HasTag(SocketTagValues::SANITARY_TRASHCAN(), false);
}

}  // namespace Framework::FrameworkTests
