#pragma once

#include "gifts/DailyGiftManager.h"
#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Hands over the next gift without waiting for its day.
class DailyGiftTestModule : public TestModuleBase {
public:
    void HandleStart(ManagerRunner& runner) override {
        _dailyGiftManager = runner.GetManager<Custom::DailyGiftManager>();
    }
    void ShowNextDailyGIft() { _dailyGiftManager->TryToCollectGift(); }

private:
    Ref<Custom::DailyGiftManager> _dailyGiftManager;
};

}  // namespace Framework::FrameworkTests
