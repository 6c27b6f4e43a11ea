#include "testtools/ResetAutoTestModule.h"

#include "menus/MenuManager.h"
#include "testtools/AutoTestUI.h"

namespace Framework::Core::AutoTest {

void ResetAutoTestModule::Start() {
    autoTestUI->Print(">>>>> Starting reset auto testing...");
    _roomManager = ManagerRunner::FindManagerRunner()->GetManager<RoomManager>();
    if (_roomManager->IsInMainMenu()) {
        _waitCoroutine = StartRoutine(ResetRooms());
        return;
    }
    _roomLoaded = _roomManager->OnRoomLoaded.Add([this](Room*) {
        _roomLoaded.End();
        _waitCoroutine = StartRoutine(ResetRooms());
    });
    _roomManager->SaveUnloadAndGoToMainMenu();
}

Routine ResetAutoTestModule::ResetRooms() {
    co_await Seconds{1};
    _roomLoaded = _roomManager->OnRoomLoaded.Add([this](Room*) { AfterReset(); });
    Core::FindManager<Custom::MenuManager>()->GetMenuReset()->ResetAllRooms();
}

void ResetAutoTestModule::AfterReset() {
    _roomLoaded.End();
    OnEnded();
}

void ResetAutoTestModule::Stop() {
    StopRoutine(_waitCoroutine);
    Reset();  // or the town would still be wiped once the main menu is there
}
void ResetAutoTestModule::Reset() { _roomLoaded.End(); }

}  // namespace Framework::Core::AutoTest
