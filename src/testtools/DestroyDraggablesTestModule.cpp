#include "testtools/DestroyDraggablesTestModule.h"

#include "characters/CharacterController.h"

namespace Framework::FrameworkTests {

void DestroyDraggablesTestModule::DestroyDraggables(const std::vector<Ref<Draggable>>& items) {
    for (const Ref<Draggable>& item : items) {
        const bool canGo = item && item->supportCollider && item->supportCollider->IsEnabled() && IsDisposable(*item) &&
                           !item->GetComponentInChildren<Custom::CharacterController>(Include::Inactive);
        if (canGo) item->DestroyMe(false, true, true);
    }
}

}  // namespace Framework::FrameworkTests
