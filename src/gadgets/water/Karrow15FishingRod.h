#pragma once

#include "gadgets/water/FishingRodBase.h"

namespace Framework::Custom {

/// The rods of a jetty: they fish in anybody's hand and in a holder, and as long as the line hangs in the water when
/// the room is left, also at the next visit.
///
/// The first socket of such a rod takes the bait, and the bait has the hook: the first socket below its own first
/// child.
class Karrow15FishingRod : public FishingRodBase {
public:
    Ref<SocketTag> rodHolderSocketTag;
    std::vector<Ref<SocketTag>> handSocketTags;

protected:
    Socket* FindBaitSocket(const Draggable& rod) const override;
    Socket* FindHook(const Draggable& rod) const override;
    bool IsReady(const Draggable& rod) const override;
};

}  // namespace Framework::Custom
