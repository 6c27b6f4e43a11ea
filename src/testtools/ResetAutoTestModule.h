#pragma once

#include "rooms/RoomManager.h"
#include "testtools/AutoTestModule.h"

namespace Framework::Core::AutoTest {

/// Makes the town as new, as the button in the main menu does.
class ResetAutoTestModule : public AutoTestModule {
public:
    using AutoTestModule::AutoTestModule;
    void Start() override;
    void Stop() override;
    void Reset() override;

private:
    Routine ResetRooms();
    void AfterReset();

    Ref<RoomManager> _roomManager;
    RoutineHandle _waitCoroutine;
    Subscription _roomLoaded;  // first the main menu, then that of the new town
};

}  // namespace Framework::Core::AutoTest
