#include "gifts/GiftRecords.h"

#include "engine/device/Device.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

DailyGiftInfo* GiftRecords::FindOwn() const {
    return FindEntry(Common().dailyGiftIndexes, &DailyGiftInfo::bundleId, Device::Get().GetPackage().identifier);
}

int32_t GiftRecords::GetDailyGiftIndex() {
    _saves.LoadCommon();
    if (const DailyGiftInfo* own = FindOwn()) return own->currentIndex;
    Common().dailyGiftIndexes.push_back({Device::Get().GetPackage().identifier, -1, 0});
    return -1;
}

void GiftRecords::SetDailyGiftIndex(int32_t index) {
    const std::string& app = Device::Get().GetPackage().identifier;
    if (!FindOwn()) Common().dailyGiftIndexes.push_back({app, index, 0});
    for (DailyGiftInfo& info : Common().dailyGiftIndexes)
        if (info.bundleId == app) info.currentIndex = index;
    _saves.SaveCommon();
}

int32_t GiftRecords::GetDailyGiftTimer() const {
    const DailyGiftInfo* own = FindOwn();
    return own ? own->giftTimer : 0;
}

void GiftRecords::SetDailyGiftTimer(int32_t day) {
    DailyGiftInfo* own = FindOwn();
    if (!own) return;
    own->giftTimer = day;
    _saves.SaveCommon();
}

int32_t GiftRecords::GetToday() {
    return static_cast<int32_t>(Device::Get().GetTime().ToUnixSeconds() / int64_t{SaveManager::SECONDS_IN_DAY});
}

}  // namespace Framework::Core::Managers
