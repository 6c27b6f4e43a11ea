#pragma once

#include "framework/managers/ManagerRunner.h"

namespace Framework::Core {

class Draggable;

namespace DraggableModules {

/// One piece of how a carried thing behaves. It belongs to the thing, which keeps the state that it works on.
class DraggableModuleBase {
public:
    explicit DraggableModuleBase(Draggable& draggable) : draggable(draggable) {}
    DraggableModuleBase(const DraggableModuleBase&) = delete;

protected:
    static ManagerRunner* GetManagerRunner() { return ManagerRunner::FindManagerRunner(); }

    Draggable& draggable;
};

}  // namespace DraggableModules
}  // namespace Framework::Core
