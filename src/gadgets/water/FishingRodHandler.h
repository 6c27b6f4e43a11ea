#pragma once

#include "framework/core/ComeToRest.h"
#include "gadgets/water/FishingRodBase.h"

namespace Framework::Custom {

/// The rods of people who fish from a kayak or another fishing place. They fish as soon as they have bait, and are
/// brought in whenever the room is saved.
///
/// Bait and hook are two sockets of different kinds below the rod. The hook may be a part of the bait.
class FishingRodHandler : public FishingRodBase, public IComeToRest {
public:
    Ref<SocketTag> fishSocketTag, baitSocketTag;
    /// What a fishing place has in its `DataHolderKeyTag`. The rod is below it.
    Ref<KeyTag> fishingPlaceKeyTag;

    void ComeToRest() override;

protected:
    Socket* FindBaitSocket(const Draggable& rod) const override;
    Socket* FindHook(const Draggable& rod) const override;
    bool IsReady(const Draggable& rod) const override;

private:
    bool IsInFishingPlace(const Draggable& rod) const;
};

}  // namespace Framework::Custom
