#pragma once

#include "rooms/saving/TownRecords.h"

namespace Framework::Core::Managers {

/// How far this app has come with its seven gifts. Every app of the group counts its own.
class GiftRecords : public TownRecords {
public:
    using TownRecords::TownRecords;

    /// Of the gift that was collected last, from 0; -1 before the first. Reads the file anew: what was changed in memory
    /// alone is lost.
    int32_t GetDailyGiftIndex();
    void SetDailyGiftIndex(int32_t index);  // writes

    /// The day on which that was; 0 if never.
    int32_t GetDailyGiftTimer() const;
    void SetDailyGiftTimer(int32_t day);  // writes, unless this app has no gifts yet
    void AutoSetDailyGiftTimer() { SetDailyGiftTimer(GetToday()); }
    /// Days are counted in UTC, whatever the device's own time zone is.
    static int32_t GetToday();

private:
    DailyGiftInfo* FindOwn() const;
};

}  // namespace Framework::Core::Managers
