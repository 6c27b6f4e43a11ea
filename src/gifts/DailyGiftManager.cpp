#include "gifts/DailyGiftManager.h"

#include "engine/core/Copy.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/managers/ManagerRunner.h"
#include "gadgets/paint/CheckSignature.h"
#include "gifts/DailyGiftBase.h"
#include "gifts/DailyGiftUnbox.h"
#include "gifts/GiftRecords.h"
#include "online/games/AppManager.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"
#include "serializer/files/FileInterfaceSandbox.h"

namespace Framework::Custom {

// Starting ------------------------------------------------------------------------------------------------------------

void DailyGiftManager::HandleAwake(ManagerRunner& runner) {
    DailyGiftManagerBase::HandleAwake(runner);
    giftIndex = -1;
    runner.FillManager(_saveManager);
    LoadGiftIndex();
}

void DailyGiftManager::HandleStart(ManagerRunner& runner) {
    DailyGiftManagerBase::HandleStart(runner);
    if (!enableDailyGifts) return;
    if (!data) return Debug::LogError("No DailyGiftManagerData found in DailyGiftManager!");
    if (data->roomsWithGifts.empty())
        return Debug::LogError(GetType().name +
                               " : No rooms with Gifts were given. Dailygifts will be impossible to obtain!");
    if (!data->menuPrefab) return Debug::LogError("No DailyGiftMenu found in DailyGiftManagerData!");
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnRoomLoaded.Add(this, &DailyGiftManager::RoomLoaded);
        _roomManager->OnRoomBeforeSave.Add(this, &DailyGiftManager::BeforeSave);
    }
    runner.OnFocus.Add(this, &DailyGiftManager::Focus);
    CreateWindow(runner);
}

void DailyGiftManager::CreateWindow(ManagerRunner& runner) {
    Transform* parent = runner.GetUIParent();
    if (!parent) return Debug::LogError("Parent GameObject not found for Daily Gift Menu!");
    _dailyGiftMenu = &Copy(*data->menuPrefab, *parent);
    _dailyGiftMenu->GetTransform().SetLocalPosition({});
}

void DailyGiftManager::HandleReloadGame() {
    OnCollected.Clear();
    OnCollectLater.Clear();
    OnCollectTry.Clear();
    OnInternalReset.Clear();
    OnWindowShow.Clear();
}

// How far it has come -------------------------------------------------------------------------------------------------

void DailyGiftManager::LoadGiftIndex() {
    if (!_saveManager) return;
    // The file comes first: what is written below would otherwise replace it.
    giftIndex = GiftRecords(*_saveManager).GetDailyGiftIndex();
    Preferences& preferences = Device::Get().GetPreferences();
    if (!preferences.Has(KEY_GIFT_INDEX)) return;
    giftIndex = preferences.GetInt(KEY_GIFT_INDEX);
    SaveDailyGiftIndex();
    preferences.Delete(KEY_GIFT_INDEX);
}

void DailyGiftManager::SaveDailyGiftIndex() {
    if (_saveManager) GiftRecords(*_saveManager).SetDailyGiftIndex(giftIndex);
}

bool DailyGiftManager::CheckPassedDay() {
    GiftRecords records(*_saveManager);
    Preferences& preferences = Device::Get().GetPreferences();
    if (preferences.Has(KEY_GIFT_TIMER)) {
        records.SetDailyGiftTimer(preferences.GetInt(KEY_GIFT_TIMER));
        preferences.Delete(KEY_GIFT_TIMER);
    }
    const int32_t day = records.GetDailyGiftTimer();
    return day == 0 || GiftRecords::GetToday() > day;
}

bool DailyGiftManager::GiftWasReceived(const DailyGiftBase& gift) const {
    return !data || giftIndex >= data->GetDailyGiftIndex(gift);
}

void DailyGiftManager::IncreasedDailyGiftIndex() {
    _shouldReceiveGift = false;
    giftIndex = std::max(giftIndex, -1) + 1;
    if (giftIndex <= MAX_GIFTS_INDEX) SaveDailyGiftIndex();
}

void DailyGiftManager::RemoveDailyGift() {
    if (giftIndex < 0) return;
    giftIndex = std::min(giftIndex - 1, MAX_GIFTS_INDEX);
    SaveDailyGiftIndex();
}

void DailyGiftManager::ResetDailyGift() {
    Device::Get().GetPreferences().Delete(KEY_GIFT_TIMER);
    if (_saveManager) GiftRecords(*_saveManager).SetDailyGiftTimer(0);
    giftIndex = -1;
    _remainingTime = REMAINING_TIME_DEFAULT_VALUE;
    OnInternalReset();
}

// Waiting for the right moment ----------------------------------------------------------------------------------------

bool DailyGiftManager::IsInRoomWithGifts() const {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    return room && data && std::ranges::any_of(data->roomsWithGifts, [&](const auto& own) { return own == room; });
}

bool DailyGiftManager::IsScreenFree() const {
    const SceneManager& scenes = World::Get().scenes;
    return enableDailyGifts && !scenes.FindFirst<DailyGiftUnbox>() && !scenes.FindFirst<CheckSignature>();
}

void DailyGiftManager::RoomLoaded(Room* room) {
    if (_shouldReceiveGift) {
        if (IsInRoomOfGift()) return HandOver();
        CancelCollection();  // another app has called the child elsewhere
    }
    if (room->RoomType != Room::RoomTypes::MainMenu && enableDailyGifts) CheckRoomTriggeringStatus(room);
}

void DailyGiftManager::BeforeSave() {
    managerRunner->StopRoutine(_dayCheckCoroutine);
    // Put aside before it has left, the child stays where it is.
    if (_shouldReceiveGift && !_roomManager->GetNextRoom() && !IsInRoomOfGift()) CancelCollection();
}

void DailyGiftManager::Focus() { CheckRoomTriggeringStatus(_roomManager ? _roomManager->GetCurrentRoom() : nullptr); }

void DailyGiftManager::CheckRoomTriggeringStatus(Room* room) {
    if (!data || !room || _shouldCollectGiftLater) return;
    managerRunner->StopRoutine(_dayCheckCoroutine);
    const bool isPlayRoom = room->RoomType != Room::RoomTypes::MainMenu && room->RoomType != Room::RoomTypes::MiniGame;
    if (_shouldReceiveGift || !(data->triggerInAllRooms ? isPlayRoom : IsInRoomWithGifts())) return;
    const auto* apps = FindManager<AppManager>();
    if (data->gameId && apps && !apps->IsActiveGame(data->gameId)) return;
    if (_remainingTime == REMAINING_TIME_DEFAULT_VALUE) _remainingTime = data->primalDelay;
    _dayCheckCoroutine = managerRunner->StartRoutine(WaitForGift());
}

/// Ends when the child leaves the room. What is left of the time then counts in the next one.
Routine DailyGiftManager::WaitForGift() {
    while (giftIndex >= MAX_GIFTS_INDEX || !CheckPassedDay()) co_await Seconds{1};
    const double start = Time::Now();
    const float before = _remainingTime;
    while (_remainingTime > 0) {
        _remainingTime = before - static_cast<float>(Time::Now() - start);
        co_await NextFrame{};
    }
    // What the child is busy with comes to its end first.
    while (!IsScreenFree()) co_await NextFrame{};
    _remainingTime = data->secondaryDelay;
    ShowCurrentDayGiftWindow();
}

void DailyGiftManager::ShowCurrentDayGiftWindow() {
    OnWindowShow();
    ShowGiftWindow(giftIndex);
}
void DailyGiftManager::ShowGiftWindow(int32_t dayIndex) {
    if (_dailyGiftMenu) _dailyGiftMenu->Show(dayIndex);
}

// Collecting ----------------------------------------------------------------------------------------------------------

void DailyGiftManager::TryToCollectGift() {
    if (data->triggerInAllRooms)
        GoToGift();
    else if (shouldGiveGift.AllTrue())
        Collect(true);
    OnCollectTry();
}

void DailyGiftManager::TryToCollectGiftLater() {
    _shouldCollectGiftLater = true;
    OnCollectLater();
}

bool DailyGiftManager::IsInRoomOfGift() const {
    const Room* room = _roomManager->GetCurrentRoom();
    const std::string& scene = data->GetDailyGift(giftIndex + 1).scene.GetSceneName();
    return room && room->SaveHierarchy.GetSceneName() == scene;
}

void DailyGiftManager::GoToGift() {
    _shouldReceiveGift = true;
    if (IsInRoomOfGift()) return HandOver();
    const std::string& scene = data->GetDailyGift(giftIndex + 1).scene.GetSceneName();
    const auto& rooms = _roomManager->Rooms;
    const auto home =
        std::ranges::find_if(rooms, [&](const Ref<Room>& r) { return r->SaveHierarchy.GetSceneName() == scene; });
    if (home == rooms.end()) Debug::LogError("No room has the scene " + scene + " with today's gift", this);
    if (home == rooms.end() || !_roomManager->SaveUnloadAndGoToRoom(home->Get(), -1)) CancelCollection();
}

void DailyGiftManager::HandOver() {
    DailyGiftBase* gift = GetNextGift();
    if (!gift) return CancelCollection();
    if (!unwrap(*gift)) Collect(true);
}

void DailyGiftManager::Collect(bool moveCamera) {
    DailyGiftBase* gift = GetNextGift();
    if (!gift) return CancelCollection();
    FileInterfaceSandbox::Run([&] {
        IncreasedDailyGiftIndex();
        GiftRecords(*_saveManager).AutoSetDailyGiftTimer();
    });
    if (moveCamera) {
        _roomManager->GetGameCameraController().TweenCamera(gift->GetTransform().GetPosition().x, 0,
                                                            MainCameraController::Events::Send, TWEEN_CAMERA_DURATION);
        // Whatever else may move the view meanwhile.
        gift->CallLater(&DailyGiftBase::GiveGift, TWEEN_CAMERA_DURATION);
    }
    OnCollected();
    _shouldCollectGiftLater = false;
}

void DailyGiftManager::CancelCollection() {
    enableDailyGifts = true;
    _shouldReceiveGift = _shouldCollectGiftLater = false;
}

}  // namespace Framework::Custom
