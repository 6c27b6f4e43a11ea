#include "testtools/AutoTest.h"

#include "testtools/AutoTestUI.h"

namespace Framework::Core::AutoTest {

AutoTest::AutoTest(AutoTestUI& panel)
    : _panel(&panel), _navigation(panel), _characters(panel), _reset(panel), _dailyGift(panel) {
    InitializeModules();
    _subscriptions.push_back(_consolesHandler->OnErrorLogged.Add([this] { ErrorLogged(); }));
    _subscriptions.push_back(ManagerRunner::OnManagersReady.Add([this] { ManagersReady(); }));
}

void AutoTest::InitializeModules() {
    _subscriptions.push_back(_navigation.OnEnded.Add([this] { RoomNavigationEnded(); }));
    _subscriptions.push_back(_characters.OnEnded.Add([this] { CharactersEnded(); }));
    _subscriptions.push_back(_reset.OnEnded.Add([this] { ResetEnded(); }));
    _subscriptions.push_back(_dailyGift.OnEnded.Add([this] { DailyGiftEnded(); }));
    autoTestModules = {&_navigation, &_characters, &_reset, &_dailyGift};
}

void AutoTest::StartTestSuite() {
    StopTestSuite();
    ResetModules();
    // First of all, or an error in the first step goes unheard.
    _consolesHandler->StartMonitoring();
    _isRunning = true;
    autoTestModules.front()->Start();
}

/// The tests know managers that are gone, and their waits went with them.
void AutoTest::ManagersReady() {
    if (!_isRunning) return;
    _panel->Print("The game has started anew, and so do the tests");
    _firstRoom = GetManager<RoomManager>().OnRoomLoaded.Add([this](Room*) { StartTestSuite(); });
}

void AutoTest::StopTestSuite() {
    _isRunning = false;
    _firstRoom.End();
    for (AutoTestModule* module : autoTestModules) module->Stop();
    _consolesHandler->StopMonitoring();
}

void AutoTest::ResetModules() {
    for (AutoTestModule* module : autoTestModules) module->Reset();
}

void AutoTest::RoomNavigationEnded() {
    _panel->Print(">>>>> Room navigation test complete! <<<<<");
    _characters.Start();
}

void AutoTest::CharactersEnded() {
    _panel->Print(">>>>> Character auto test complete! <<<<<");
    _reset.Start();
}

void AutoTest::ResetEnded() {
    _panel->Print(">>>>> Reset auto test complete! <<<<<");
    _dailyGift.Start();
}

void AutoTest::DailyGiftEnded() {
    _isRunning = false;
    _panel->Print(">>>>> Daily gift auto test complete! <<<<<");
    _panel->Print(">>>>> All tests completed! Unique rooms loaded:", _navigation.UniqueRoomsLoaded,
                  " Characters loaded:", _characters.TotalCharactersLoaded,
                  " Gift collected:", _dailyGift.CollectedDailyGift, " <<<<<");
    if (_panel->infiniteLoop) StartTestSuite();
}

void AutoTest::ErrorLogged() {
    if (!_panel->stopOnFirstConsole) return;
    _panel->Print("!!!!!! Received console. Stopping all tests. !!!!!!");
    StopTestSuite();
    _panel->Print(_consolesHandler->GetConsolesString());
}

}  // namespace Framework::Core::AutoTest
