#pragma once

#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Finds things that are on their way back to where they belong, and pushes those that are stuck.
class RespawnDraggablesTestModule : public TestModuleBase {
public:
    void HandleStart(ManagerRunner&) override {}
    std::vector<Ref<Draggable>> GetRespawningDraggables() const;
    void ForceRespawnDraggables(const std::vector<Ref<Draggable>>& items);
    void ForceRespawnDraggables() { ForceRespawnDraggables(GetRespawningDraggables()); }
};

}  // namespace Framework::FrameworkTests
