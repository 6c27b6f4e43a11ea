#include "gadgets/common/DraggablePairFinder.h"

#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void DraggablePairFinder::OnCreate() {
    _draggableSocketHandler = GetComponent<DraggableSocketHandler>();
    if (!_draggableSocketHandler) {
        Debug::LogError(
            "DraggablePairFinder needs to be put next to a DraggableSocketHandler to function on " + GetName() + "!",
            this);
        return;
    }
    _draggableSocketHandler->onReceivedBySocket.Add(this, &DraggablePairFinder::HandleReceived);
    _draggableSocketHandler->onRemovedFromSocket.Add(this, &DraggablePairFinder::HandleRemoved);
}

Draggable* DraggablePairFinder::GetFirstDraggableParent() const {
    std::vector<Draggable*> carriers;
    GetGameObject().GetComponentsInParent(carriers);
    for (Draggable* carrier : carriers)
        if (&carrier->GetGameObject() != &GetGameObject()) return carrier;
    return nullptr;
}

void DraggablePairFinder::HandleReceived(Socket* socket) {
    const Draggable* carrier = socket && socket->HasTag(triggeringSocketTags) ? GetFirstDraggableParent() : nullptr;
    if (!carrier) return;
    for (const Socket* other : carrier->GetGameObject().GetComponentsInChildren<Socket>()) {
        if (!other->HasTag(searchedSocketTags) || other->HasElement(_draggableSocketHandler.Get())) continue;
        for (auto* candidate : other->GetGameObject().GetComponentsInChildren<DraggablePairFinder>()) {
            if (!(candidate->identifierKeyTag == identifierKeyTag)) continue;
            OtherPairFoundUs(*candidate);
            candidate->OtherPairFoundUs(*this);
            break;
        }
    }
}

void DraggablePairFinder::HandleRemoved(Socket* socket) {
    if (!socket || !socket->HasTag(triggeringSocketTags) || !foundPair) return;
    const Ref<DraggablePairFinder> partner = foundPair;
    OtherPairLostUs();
    if (partner) partner->OtherPairLostUs();
}

void DraggablePairFinder::OtherPairFoundUs(DraggablePairFinder& other) {
    foundPair = &other;
    PairFound.Invoke(&other.GetTransform());
    OnPairFound(&other.GetTransform());
}

void DraggablePairFinder::OtherPairLostUs() {
    Transform* partner = foundPair ? &foundPair->GetTransform() : nullptr;
    PairLost.Invoke(partner);
    OnPairLost(partner);
    foundPair = nullptr;
}

}  // namespace Framework::Custom
