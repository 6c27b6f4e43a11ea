#pragma once

#include "engine/content/Guid.h"
#include "gifts/DailyGiftMenu.h"
#include "rooms/Room.h"

namespace Framework::Custom {

class DailyGiftBase;

/// The seven gifts, where they lie, and when the window with them opens.
class DailyGiftManagerData : public DataAsset {
public:
    struct RECORD Gift {
        /// In the window, once it was collected.
        Ref<Sprite> icon;
        /// The gift itself.
        GuidReference reference;
        /// Its room's `SaveHierarchy`.
        RuntimeSceneReference scene;
        /// Finds it where something around it answers to the reference.
        std::string failSafeName;
    };

    Ref<DailyGiftMenu> menuPrefab;
    /// The app that gives them: its siblings have the same content. 0 is any.
    int32_t gameId = 0;
    Gift day1, day2, day3, day4, day5, day6, day7;
    /// Seconds of play before the window opens for the first time after a start, and before each later time.
    float primalDelay = 120;
    float secondaryDelay = 3;
    /// In every room, and the child is taken to the gift. Otherwise only in those that are listed.
    bool triggerInAllRooms = false;
    std::vector<Ref<Room>> roomsWithGifts;

    std::vector<Gift> GetDailyGifts() const { return {day1, day2, day3, day4, day5, day6, day7}; }

    // Days count from 0. Those beyond the last one are the last one.
    const Gift& GetDailyGift(int32_t dayIndex) const;
    const Gift& GetDailyGift(int32_t dayIndex, Ref<Sprite>& icon) const;
    /// -1 for a gift that is none of the seven.
    int32_t GetDailyGiftIndex(const DailyGiftBase& gift) const;
    /// None (logged) while its room is not there.
    DailyGiftBase* GetDailyGiftBase(int32_t dayIndex) const;
};

}  // namespace Framework::Custom
