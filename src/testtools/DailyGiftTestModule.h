#pragma once

#include "gifts/DailyGiftManager.h"
#include "testtools/TestModuleBase.h"

namespace Framework::FrameworkTests {

/// Hands over the next gift without waiting for its day.
class DailyGiftTestModule : public TestModuleBase {
public:
    void HandleStart(ManagerRunner& runner) override {
        dailyGiftManager = runner.GetManager<Custom::DailyGiftManager>();
    }
    void ShowNextDailyGIft() { dailyGiftManager->TryToCollectGift(); }

private:
    Ref<Custom::DailyGiftManager> dailyGiftManager;
};

}  // namespace Framework::FrameworkTests
