#pragma once

#include <vector>

#include "testtools/AutoNavigateModule.h"
#include "testtools/CharacterAutoTestModule.h"
#include "testtools/ConsolesHandler.h"
#include "testtools/DailyGiftAutoTestModule.h"
#include "testtools/ResetAutoTestModule.h"

namespace Framework::Core::AutoTest {

/// Runs the tests one after another, and stops them at the first error in the log. When the game starts anew meanwhile,
/// so do they.
class AutoTest {
public:
    explicit AutoTest(AutoTestUI& panel);

    void StartTestSuite();
    void StopTestSuite();
    void ResetModules();

private:
    void InitializeModules();
    void RoomNavigationEnded();
    void CharactersEnded();
    void ResetEnded();
    void DailyGiftEnded();
    void ErrorLogged();
    void ManagersReady();

    AutoTestUI* _panel;
    std::shared_ptr<ConsolesHandler> _consolesHandler = std::make_shared<ConsolesHandler>();
    AutoNavigateModule _navigation;
    CharacterAutoTestModule _characters;
    ResetAutoTestModule _reset;
    DailyGiftAutoTestModule _dailyGift;
    std::vector<AutoTestModule*> autoTestModules;
    bool _isRunning = false;
    Subscription _firstRoom;  // of a game that has started anew
    std::vector<Subscription> _subscriptions;
};

}  // namespace Framework::Core::AutoTest
