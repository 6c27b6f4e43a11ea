/*
 * At start, fires the event of each element whose app is active and not yet greeted.
 */
#include "travel/StreetFirstStart.h"

#include "online/games/AppManager.h"

namespace Framework::Custom {

void StreetFirstStart::StartCheck() {
    const auto* apps = FindManager<AppManager>();
    if (!apps) return;
    for (CheckElement& element : elements) {
        if (!element.IsFirstUse || !apps->IsActiveGame(element.GameID)) continue;
        // Cleared first, so listeners already find it used.
        element.IsFirstUse = false;
        element.OnStart.Invoke();
    }
}

}  // namespace Framework::Custom
