#pragma once

#include "rooms/RoomManager.h"
#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Carries everything disposable that belongs to a room to another one.
class TransferDraggablesTestModule : public TestModuleBase {
public:
    /// Finds a thing again, in whatever room it is by then.
    struct DraggableIdentifier {
        std::string name;
        int32_t id = 0;
    };
    using Identifiers = std::vector<DraggableIdentifier>;

    /// What was carried away last.
    Identifiers draggableIdentifiers;

    void HandleStart(ManagerRunner& runner) override { _roomManager = runner.GetManager<RoomManager>(); }
    void TransferEveryDraggableAndGoToRoom(Room& room);

private:
    Ref<RoomManager> _roomManager;
};

}  // namespace Framework::FrameworkTests
