#include "rooms/sharing/ClonesHandler.h"

#include "framework/extensions/SceneExtensions.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Sharing {

std::vector<ShareableClone*> ClonesHandler::FindClones() {
    std::vector<ShareableClone*> clones;
    for (ShareableClone* clone : FindComponentsIterator<ShareableClone>())
        if (clone->GetShareableTag()) clones.push_back(clone);
    return clones;
}

void ClonesHandler::HandleClones() {
    std::vector<ShareableClone*> newest, older;
    for (ShareableClone* clone : FindClones()) {
        const auto known = std::find_if(newest.begin(), newest.end(), [&](const ShareableClone* other) {
            return IsSameTag(other->GetShareableTag(), clone->GetShareableTag());
        });
        if (known == newest.end()) {
            newest.push_back(clone);
        } else if (clone->GetLastSaved() < (*known)->GetLastSaved()) {
            older.push_back(clone);
        } else {
            older.push_back(*known);
            *known = clone;
        }
    }
    std::vector<Ref<GameObject>> ended;
    for (const ShareableClone* clone : older) {
        Rescue(*clone, newest);
        ended.push_back(&clone->GetGameObject());
    }
    for (const auto& object : ended)
        if (object) Object::DestroyNow(object.Get());
}

void ClonesHandler::Rescue(const ShareableClone& old, const std::vector<ShareableClone*>& newest) {
    for (ShareableClone* clone : newest) {
        if (clone == &old || !clone->GetTransform().IsBelow(old.GetTransform())) continue;
        if (auto* handler = clone->GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(false);
        clone->GetTransform().SetParent(old.GetTransform().GetParent());
    }
}

}  // namespace Framework::Core::Sharing
