#include "gadgets/water/BendingPole.h"

#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

void BendingPole::OnStart() {
    if (!end) return;
    end->onReceivedHandlerBase.Add(this, &BendingPole::BaitCame);
    end->onRemovedHandlerBase.Add(this, &BendingPole::BaitLeft);
    if (end->GetCount() > 0) BaitCame(end.Get(), end->ElementAt(0));
}

static Socket* FindHookOf(const SocketHandlerBase* bait) {
    return bait ? bait->GetComponentInChildren<Socket>(Include::Inactive) : nullptr;
}

void BendingPole::BaitCame(SocketBase*, SocketHandlerBase* bait) {
    if (Socket* hook = FindHookOf(bait)) {
        hook->onReceivedHandlerBase.Add(this, &BendingPole::Bend);
        hook->onRemovedHandlerBase.Add(this, &BendingPole::Bend);
    }
    Bend();
}

void BendingPole::BaitLeft(SocketBase*, SocketHandlerBase* bait) {
    if (Socket* hook = FindHookOf(bait)) {
        hook->onReceivedHandlerBase.RemoveOwner(this);
        hook->onRemovedHandlerBase.RemoveOwner(this);
    }
    Bend();
}

void BendingPole::Bend() {
    const Socket* hook = end->GetCount() > 0 ? FindHookOf(end->ElementAt(0)) : nullptr;
    if (pole) pole->SetSprite(hook && hook->GetCount() > 0 ? bent : straight);
}

}  // namespace Framework::Custom
