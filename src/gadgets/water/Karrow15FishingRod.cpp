/*
 * Finds bait and hook by walking down from the rod, and lets it fish only in a hand or a holder
 * while nothing hangs on the hook. FindHook builds on FindBaitSocket, so without bait there is no
 * hook.
 */
#include "gadgets/water/Karrow15FishingRod.h"

#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

Socket* Karrow15FishingRod::FindBaitSocket(const Draggable& rod) const {
    return rod.GetComponentInChildren<Socket>(Include::Inactive);
}

Socket* Karrow15FishingRod::FindHook(const Draggable& rod) const {
    Socket* end = FindBaitSocket(rod);
    const Transform* look = end && end->GetCount() > 0 ? end->ElementAt(0)->GetTransform().GetChild(0) : nullptr;
    return look ? look->GetComponentInChildren<Socket>() : nullptr;
}

bool Karrow15FishingRod::IsReady(const Draggable& rod) const {
    // The rod must have a SocketHandlerBase; this isn't checked.
    const Socket* place = rod.GetComponent<SocketHandlerBase>()->GetCurrentSocket();
    if (!place || (!place->HasTag(handSocketTags) && !place->HasTag(rodHolderSocketTag.Get()))) return false;
    const Socket* hook = FindHook(rod);
    // No hook counts as an empty one here.
    return !hook || hook->GetCount() == 0;
}

}  // namespace Framework::Custom
