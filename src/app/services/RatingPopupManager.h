#pragma once

#include "app/services/BaseManager.h"
#include "framework/managers/DailyGiftManagerBase.h"

namespace Services {

/// Asks after a moment of joy: with each gift that a child collects from the second one on.
class RatingPopupManager : public BaseManager<RatingPopupManager> {
public:
    void OnStart() override { StartRoutine(FindGifts()); }
    void Initialize() override;

private:
    Routine FindGifts();
    void Collected();

    Ref<DailyGiftManagerBase> _dailyGiftManager;
};

}  // namespace Services
