#pragma once

#include "framework/core/Interogation.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "gifts/DailyGiftManagerData.h"

namespace Framework::Core::Managers {
class RoomManager;
class SaveManager;
}  // namespace Framework::Core::Managers

namespace Framework::Custom {

/// Gives the child a gift a day, seven days long. When one is due and the child has played for a while, a window shows
/// it; "now" takes the child to the room where the gift lies, and "later" leaves it in the corner. Nothing is lost by
/// waiting.
class DailyGiftManager : public DailyGiftManagerBase {
public:
    static constexpr const char* KEY_GIFT_TIMER = "dailygifttimer";
    static constexpr const char* KEY_GIFT_INDEX = "dailygiftindex";
    static constexpr float REMAINING_TIME_DEFAULT_VALUE = -100;
    static constexpr int32_t MAX_GIFTS_INDEX = 6;
    static constexpr float TWEEN_CAMERA_DURATION = 0.2f;

    Ref<DailyGiftManagerData> data;
    /// Where only some rooms have gifts: whether the one that was accepted is collected at once. Whoever says no sees to
    /// it when `OnCollectTry` comes.
    Interogation<> shouldGiveGift;
    /// The child stands before the gift that it has accepted. Who answers yes unwraps it, and ends with `Collect` or
    /// `CancelCollection`; otherwise it is collected at once.
    Callback<bool(DailyGiftBase&)> unwrap;
    Event<> OnInternalReset;

    /// The child has accepted the gift and is on its way to it, or is unwrapping it.
    bool ShouldReceiveGift() const { return _shouldReceiveGift; }
    bool IsInRoomWithGifts() const;
    /// No game on the phone, no parcel that is being unwrapped, and nothing to sign.
    bool IsScreenFree() const;
    /// The one that is next; none (logged) while its room is not there.
    DailyGiftBase* GetNextGift() const { return data ? data->GetDailyGiftBase(giftIndex + 1) : nullptr; }
    /// Things that are none of the seven gifts count as received.
    bool GiftWasReceived(const DailyGiftBase& gift) const;

    void ShowCurrentDayGiftWindow() override;
    void ShowGiftWindow(int32_t dayIndex);

    // The window's answers.
    void TryToCollectGift();
    void TryToCollectGiftLater();
    /// Forgets a "later": the window opens by itself again, from the next room on.
    void ResetCollectLaterStatus() { _shouldCollectGiftLater = false; }

    /// Takes the child to the gift that is next, and hands it over there.
    void GoToGift();
    /// The next gift counts as collected. With the camera on it, it is also handed over.
    void Collect(bool moveCamera = true);
    /// It could not be handed over: it stays due, and everything is as before.
    void CancelCollection();

    /// Without a collection.
    void IncreasedDailyGiftIndex();
    /// The last one counts as not collected.
    void RemoveDailyGift();
    /// The seven days begin anew, at once.
    void ResetDailyGift();

    virtual void SaveDailyGiftIndex();
    virtual void LoadGiftIndex();

    void HandleAwake(ManagerRunner& runner) override;
    void HandleStart(ManagerRunner& runner) override;
    void HandleReloadGame() override;

private:
    bool CheckPassedDay();
    void CreateWindow(ManagerRunner& runner);
    void RoomLoaded(Room* room);
    void BeforeSave();
    void Focus();
    void CheckRoomTriggeringStatus(Room* room);
    Routine WaitForGift();
    bool IsInRoomOfGift() const;
    void HandOver();

    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    Ref<DailyGiftMenu> _dailyGiftMenu;
    RoutineHandle _dayCheckCoroutine;
    float _remainingTime = REMAINING_TIME_DEFAULT_VALUE;
    bool _shouldReceiveGift = false;
    bool _shouldCollectGiftLater = false;
};

}  // namespace Framework::Custom
