#pragma once

#include "engine/core/Ref.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

class DailyGiftManager;
class DailyGiftSkin;
class DailyGiftUnbox;
class SkinsManager;

/// Unwraps a gift that is a new look: a parcel opens over the screen, and then the things of the room have it.
class DailyGiftSkinUnboxAnimationHandler {
public:
    DailyGiftSkinUnboxAnimationHandler(SkinsManager& skins, DailyGiftManager& gifts) : _skins(skins), _gifts(gifts) {}

    void CreateAndPlayUIAnimation(DailyGiftSkin& gift);
    /// The child was called away: the gift stays due.
    void Cancel();

private:
    void UnboxingAnimationEnd();

    SkinsManager& _skins;
    DailyGiftManager& _gifts;
    Ref<DailyGiftSkin> _currentSkin;
    Ref<DailyGiftUnbox> _dailyGiftUnboxInstance;
};

}  // namespace Framework::Custom
