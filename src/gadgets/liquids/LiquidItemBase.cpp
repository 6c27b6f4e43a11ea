/*
 * Gives a container the volume that belongs to its size, and passes what happens to it on to both
 * kinds of listeners. Derived classes decide when to call these.
 */
#include "gadgets/liquids/LiquidItemBase.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void LiquidItemBase::AutoSetContentVolume() {
    switch (contentVolume) {
        case LiquidVolume::Small:
            maxVolume = SMALL_VOLUME_VALUE;
            break;
        case LiquidVolume::Medium:
            maxVolume = MEDIUM_VOLUME_VALUE;
            break;
        case LiquidVolume::Large:
            maxVolume = LARGE_VOLUME_VALUE;
            break;
        default:
            // An unknown number leaves `maxVolume` as it was. When that is 0, the container can't
            // take anything in.
            Debug::LogWarning(
                GetType().fullName + " Volume value not defined for " + std::to_string(static_cast<int>(contentVolume)),
                this);
    }
}

void LiquidItemBase::Tell(const Delegate& event, const FrameworkEvent& wired, LiquidItemBase* item) {
    // Without a target, as when drinking away from other containers, listeners get a null place
    // and have to expect it.
    event(this, item ? &item->GetTransform() : nullptr);
    wired.Invoke();
}

void LiquidItemBase::DispatchOnPourStartEvents(LiquidItemBase* item) { Tell(OnPourStart, PouringStart, item); }
void LiquidItemBase::DispatchOnPurEndEvents(LiquidItemBase* item) { Tell(OnPourEnd, PouringEnd, item); }
void LiquidItemBase::DispatchOnDrinkStartEvents(LiquidItemBase* item) { Tell(OnDrinkStart, DrinkingStart, item); }
void LiquidItemBase::DispatchOnDrinkEndEvents(LiquidItemBase* item) { Tell(OnDrinkEnd, DrinkingEnd, item); }

// Full and empty have no second party, so these two don't go through `Tell`.
void LiquidItemBase::DispatchBecameFullEvents() {
    OnBecameFull(this);
    BecameFull.Invoke();
}

void LiquidItemBase::DispatchBecameEmptyEvents() {
    OnBecameEmpty(this);
    BecameEmpty.Invoke();
}

}  // namespace Framework::Custom
