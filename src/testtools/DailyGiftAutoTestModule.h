#pragma once

#include "gifts/DailyGiftManager.h"
#include "rooms/RoomManager.h"
#include "testtools/AutoTestModule.h"

namespace Framework::Core::AutoTest {

/// Waits for the first gift, and takes it.
class DailyGiftAutoTestModule : public AutoTestModule {
public:
    static constexpr int EXTRA_SECONDS_TO_WAIT = 5;
    /// Of the last run.
    bool CollectedDailyGift = false;

    using AutoTestModule::AutoTestModule;
    void Start() override;
    void Stop() override;
    void Reset() override;

private:
    /// So long may it take from the window to the gift.
    static constexpr float kSecondsToCollect = 60;

    void StartWaiting();
    void WindowShown();
    void Collected();
    Routine WaitForWindow();
    Routine CollectFromWindow();
    void Miss();

    Ref<Custom::DailyGiftManager> _dailyGiftManager;
    Ref<RoomManager> _roomManager;
    RoutineHandle _waitForGiftRoutine;
    Subscription _windowShown, _collected, _roomLoaded;
};

}  // namespace Framework::Core::AutoTest
