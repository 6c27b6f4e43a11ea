#pragma once

#include "engine/core/Event.h"
#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// What the menus ask of the manager that brings a gift each day. Without one no gift ever waits.
class DailyGiftManagerBase : public ManagerBase {
public:
    /// Off while something else fills the screen: then no gift comes.
    bool enableDailyGifts = true;
    /// Today's gift is about to be shown: whatever lies over the room makes way.
    Event<> OnWindowShow;
    /// The child wants today's gift later; it has it; it tried to open it.
    Event<> OnCollectLater, OnCollected, OnCollectTry;
    /// The last one that was collected, from 0; -1 before the first.
    int32_t giftIndex = -1;

    int32_t GetOrder() const override { return ManagerOrder::DAILYGIFT_MANAGER; }
    virtual void ShowCurrentDayGiftWindow() = 0;
    int32_t GetGiftIndex() const { return giftIndex; }
};

}  // namespace Framework::Core::Managers
