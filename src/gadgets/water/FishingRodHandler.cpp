#include "gadgets/water/FishingRodHandler.h"

#include "rules/holders/DataHolderKeyTag.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

static Socket* FindSocketBySocketTag(const Draggable& rod, const SocketTag* tag) {
    for (Socket* socket : rod.GetGameObject().GetComponentsInChildren<Socket>())
        if (tag && !socket->tags.empty() && socket->tags.front() == tag) return socket;
    return nullptr;
}

Socket* FishingRodHandler::FindBaitSocket(const Draggable& rod) const {
    return FindSocketBySocketTag(rod, baitSocketTag.Get());
}

Socket* FishingRodHandler::FindHook(const Draggable& rod) const {
    return FindSocketBySocketTag(rod, fishSocketTag.Get());
}

bool FishingRodHandler::IsInFishingPlace(const Draggable& rod) const {
    for (const Transform* place = &rod.GetTransform(); place; place = place->GetParent())
        if (auto* tags = place->GetComponent<Actions::DataHolderKeyTag>())
            if (tags->ValueExists(fishingPlaceKeyTag.Get())) return true;
    return false;
}

bool FishingRodHandler::IsReady(const Draggable& rod) const {
    const Socket *hook = FindHook(rod), *bait = FindBaitSocket(rod);
    return bait && bait->GetCount() > 0 && (!hook || hook->GetCount() == 0) &&
           rod.GetComponent<SocketHandlerBase>()->InSocket() && IsInFishingPlace(rod);
}

void FishingRodHandler::ComeToRest() {
    for (const FishingRods& rod : std::vector(fishingRods)) {
        if (!rod.rodDraggable || !rod.rodActionTransform || !rod.rodActionTransform->IsOn()) continue;
        rod.rodActionTransform->Revert();
        // The float and the line have their own movements, and may have been at rest before.
        for (auto* part : rod.rodDraggable->GetGameObject().GetComponentsInChildren<Actions::ActionTransform>())
            part->ComeToRest();
    }
}

}  // namespace Framework::Custom
