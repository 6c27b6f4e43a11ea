#include "testtools/DailyGiftAutoTestModule.h"

#include "engine/core/World.h"
#include "testtools/AutoTestUI.h"

namespace Framework::Core::AutoTest {

void DailyGiftAutoTestModule::Start() {
    autoTestUI->Print(">>>>> Starting daily auto testing. Enabling daily gifts. Waiting ", autoTestUI->dailyGiftDelay,
                      " seconds...");
    CollectedDailyGift = false;
    _dailyGiftManager = FindManager<Custom::DailyGiftManager>();
    _roomManager = FindManager<RoomManager>();
    if (!_dailyGiftManager || !_dailyGiftManager->data) return Miss();
    _dailyGiftManager->enableDailyGifts = true;
    _dailyGiftManager->ResetDailyGift();
    _dailyGiftManager->data->primalDelay = autoTestUI->dailyGiftDelay;
    _windowShown = _dailyGiftManager->OnWindowShow.Add([this] { WindowShown(); });
    if (!_roomManager->IsInMainMenu()) return StartWaiting();
    _roomLoaded = _roomManager->OnRoomLoaded.Add([this](Room*) {
        _roomLoaded.End();
        StartWaiting();
    });
    _roomManager->SaveUnloadAndGoToEntrance();
}

void DailyGiftAutoTestModule::StartWaiting() { _waitForGiftRoutine = StartRoutine(WaitForWindow()); }

Routine DailyGiftAutoTestModule::WaitForWindow() {
    co_await Seconds{_dailyGiftManager->data->primalDelay + EXTRA_SECONDS_TO_WAIT};
    Miss();
}

void DailyGiftAutoTestModule::WindowShown() {
    StopRoutine(_waitForGiftRoutine);
    _collected = _dailyGiftManager->OnCollected.Add([this] { Collected(); });
    _waitForGiftRoutine = StartRoutine(CollectFromWindow());
}

Routine DailyGiftAutoTestModule::CollectFromWindow() {
    co_await NextFrame{};  // it is only about to open
    const Ref<Custom::DailyGiftMenu> window = World::Get().scenes.FindFirst<Custom::DailyGiftMenu>(Include::Inactive);
    window->Collect();
    co_await Seconds{kSecondsToCollect};
    Miss();
}

void DailyGiftAutoTestModule::Collected() {
    Stop();
    autoTestUI->Print("Collected daily gift!");
    CollectedDailyGift = true;
    OnEnded();
}

void DailyGiftAutoTestModule::Miss() {
    Stop();
    autoTestUI->Print("No daily gift received!");
    OnEnded();
}

void DailyGiftAutoTestModule::Stop() {
    StopRoutine(_waitForGiftRoutine);
    Reset();
}

void DailyGiftAutoTestModule::Reset() {
    _windowShown.End();
    _collected.End();
    _roomLoaded.End();
}

}  // namespace Framework::Core::AutoTest
