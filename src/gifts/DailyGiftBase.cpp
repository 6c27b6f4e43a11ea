/*
 * Marks a gift as received and tells its listeners, and asks the managers about its app and its
 * earlier receipt.
 */
#include "gifts/DailyGiftBase.h"

#include "gifts/DailyGiftManager.h"
#include "online/games/AppManager.h"

namespace Framework::Custom {

void DailyGiftBase::GiveGift() {
    // Set before the events, so listeners already see the gift as received.
    notReceivedYet = false;
    GiftReceived.Invoke(&GetTransform());
    OnGiftReceived(this);
}

bool DailyGiftBase::IsGiftFromCurrentGame() const {
    const auto* apps = FindManager<AppManager>();
    return apps && appStatusController && apps->IsActiveGame(appStatusController->GetBundleId());
}

bool DailyGiftBase::WasReceived() {
    const auto* gifts = FindManager<DailyGiftManager>();
    return gifts && gifts->GiftWasReceived(*this);
}

}  // namespace Framework::Custom
