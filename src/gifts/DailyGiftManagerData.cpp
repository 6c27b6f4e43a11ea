#include "gifts/DailyGiftManagerData.h"

#include "framework/core/Debug.h"
#include "gifts/DailyGiftBase.h"

namespace Framework::Custom {

const DailyGiftManagerData::Gift& DailyGiftManagerData::GetDailyGift(int32_t dayIndex) const {
    const Gift* const gifts[] = {&day1, &day2, &day3, &day4, &day5, &day6, &day7};
    return *gifts[std::clamp<int32_t>(dayIndex, 0, std::size(gifts) - 1)];
}

const DailyGiftManagerData::Gift& DailyGiftManagerData::GetDailyGift(int32_t dayIndex, Ref<Sprite>& icon) const {
    const Gift& gift = GetDailyGift(dayIndex);
    if (gift.reference.guid.IsEmpty())
        Debug::LogError(GetType().name + " didn't have a Gift reference associated to a day.", this);
    icon = gift.icon;
    return gift;
}

int32_t DailyGiftManagerData::GetDailyGiftIndex(const DailyGiftBase& gift) const {
    const std::vector<Gift> gifts = GetDailyGifts();
    for (size_t i = 0; i < gifts.size(); ++i)
        if (gifts[i].reference.GetGameObject() == &gift.GetGameObject()) return static_cast<int32_t>(i);
    return -1;
}

DailyGiftBase* DailyGiftManagerData::GetDailyGiftBase(int32_t dayIndex) const {
    const Gift& entry = GetDailyGift(dayIndex);
    const std::string complaint = GetType().name + " did not find a Gift reference for day " + std::to_string(dayIndex);
    if (entry.reference.guid.IsEmpty()) {
        Debug::LogError(complaint + "!", this);
        return nullptr;
    }
    GameObject* object = entry.reference.GetGameObject();
    if (!object) {
        Debug::LogError(complaint + " in this scene!", this);
        return nullptr;
    }
    const std::vector<Gift> gifts = GetDailyGifts();
    for (GuidComponent* part : object->GetComponentsInChildren<GuidComponent>(Include::Inactive))
        if (std::ranges::any_of(gifts, [&](const Gift& gift) {
                return !gift.failSafeName.empty() && gift.failSafeName == part->GetName();
            }))
            object = &part->GetGameObject();
    return object->GetComponent<DailyGiftBase>();
}

}  // namespace Framework::Custom
