#pragma once

#include "app/services/BaseManager.h"
#include "engine/core/Task.h"
#include "framework/managers/DailyGiftManagerBase.h"

namespace Services {

/// Asks the store for its own window in which grown-ups rate the app. The store decides whether anything is seen.
namespace RatingPopup {
void RequestRatingWindow();
}  // namespace RatingPopup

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
