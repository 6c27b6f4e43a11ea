#pragma once

#include "framework/managers/ManagerRunner.h"
#include "touch/Draggable.h"

namespace Framework::FrameworkTests {

/// One of the things that the developers' panel does with a room.
class TestModuleBase {
public:
    TestModuleBase() = default;
    TestModuleBase(const TestModuleBase&) = delete;
    virtual ~TestModuleBase() = default;

    /// Takes what it needs from the managers: once, and again when the game has started anew.
    virtual void HandleStart(ManagerRunner& runner) = 0;

    /// Everything that can be picked up and stands on a foot of its own.
    static std::vector<Ref<Draggable>> GetEveryDraggableFromScene();
    /// The same without people, and without what they hold and wear.
    static std::vector<Ref<Draggable>> GetEveryLegitDraggableFromScene();
    /// It may go into a bin.
    static bool IsDisposable(const Draggable& item);
};

}  // namespace Framework::FrameworkTests
