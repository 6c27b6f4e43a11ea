#pragma once

#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Throws disposable things away. They come back where they belong, as from a bin.
class DestroyDraggablesTestModule : public TestModuleBase {
public:
    void HandleStart(ManagerRunner&) override {}
    void DestroyDraggables(const std::vector<Ref<Draggable>>& items);
    void DestroyDraggables() { DestroyDraggables(GetEveryLegitDraggableFromScene()); }
};

}  // namespace Framework::FrameworkTests
