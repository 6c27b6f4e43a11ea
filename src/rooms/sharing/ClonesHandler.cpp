/*
 * Groups the loaded copies by tag and, where a tag occurs more than once, destroys all but the
 * newest. Before a copy is destroyed, whoever it carries that is newest of its own kind is moved
 * out of it, and on request its socket items are sent to the entrance. Destroying one copy can
 * take others in the same hierarchy along, so lists that are used across a destruction hold Refs
 * and are walked through Live.
 */
#include "rooms/sharing/ClonesHandler.h"

#include "framework/extensions/SceneExtensions.h"
#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"
#include "rooms/sharing/CloneRespawnDummy.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::Sharing {

// Copies without a tag can't be compared with others and are left out, so callers may use the tag
// of each result without a check.
std::vector<ShareableClone*> ClonesHandler::FindClones() {
    std::vector<ShareableClone*> clones;
    for (ShareableClone* clone : FindComponentsIterator<ShareableClone>())
        if (clone->GetShareableTag()) clones.push_back(clone);
    return clones;
}

std::vector<ShareableClone*> ClonesHandler::FilterClonesByTag(const std::vector<ShareableClone*>& clones,
                                                              const ShareableTag& tag) {
    std::vector<ShareableClone*> found;
    for (ShareableClone* clone : clones)
        if (IsSameTag(clone->GetShareableTag(), &tag)) found.push_back(clone);
    return found;
}

void ClonesHandler::HandleClones() {
    const std::vector<ShareableClone*> all = FindClones();
    std::vector<std::vector<Ref<ShareableClone>>> people;
    for (ShareableClone* clone : all) {
        const auto known = std::find_if(people.begin(), people.end(), [&](const auto& copies) {
            return IsSameTag(copies.front()->GetShareableTag(), clone->GetShareableTag());
        });
        if (known == people.end())
            people.push_back({clone});
        else
            known->push_back(clone);
    }
    for (const auto& copies : people) {
        std::vector<ShareableClone*> left;  // others may have gone with who held them
        for (const Ref<ShareableClone>& copy : Live(copies)) left.push_back(copy.Get());
        if (left.size() > 1) DestroyOlderClones(left, true);
    }
}

// Sorts by last save, oldest first, and takes the last off the list to keep it. With saves at 10,
// 30 and 30 the first two go: the stable sort makes the later of equals stay.
void ClonesHandler::DestroyOlderClones(std::vector<ShareableClone*> clones, bool destroySocketItems) {
    std::stable_sort(clones.begin(), clones.end(), [](const ShareableClone* a, const ShareableClone* b) {
        return a->GetLastSaved() < b->GetLastSaved();
    });
    if (!clones.empty()) clones.pop_back();
    const std::vector<Ref<ShareableClone>> older(clones.begin(), clones.end());
    for (const Ref<ShareableClone>& clone : Live(older)) {
        // Has to come first: it takes the newest copies out of their sockets, so that they are
        // neither sent to the entrance nor destroyed with this one.
        Rescue(*clone);
        if (!destroySocketItems) MoveSocketItemsToEntrance(*clone);
        Object::DestroyNow(&clone->GetGameObject());
    }
}

void ClonesHandler::Rescue(const ShareableClone& old) {
    const auto carried = old.GetGameObject().GetComponentsInChildren<ShareableClone>(Include::Inactive);
    if (carried.size() < 2) return;
    const std::vector<ShareableClone*> all = FindClones();
    for (ShareableClone* clone : carried) {
        if (clone == &old || !clone->GetShareableTag()) continue;
        const auto copies = FilterClonesByTag(all, *clone->GetShareableTag());
        // Only a strictly newer copy leaves this one to go with its carrier. One saved at 20 is
        // rescued when the others are from 15 or 20, but not when one is from 25.
        if (std::any_of(copies.begin(), copies.end(),
                        [=](const ShareableClone* other) { return clone->GetLastSaved() < other->GetLastSaved(); }))
            continue;
        if (auto* handler = clone->GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(false);
        clone->GetTransform().SetParent(old.GetTransform().GetParent());
    }
}

void ClonesHandler::MoveSocketItemsToEntrance(const ShareableClone& clone) {
    std::vector<Ref<SocketHandlerBase>> things;
    for (Socket* socket : clone.GetGameObject().GetComponentsInChildren<Socket>()) {
        // Noted before the socket is emptied, as it can't be asked for its contents afterwards.
        for (int i = 0; i < socket->GetCount(); ++i) things.emplace_back(socket->ElementAt(i));
        socket->TryToRemoveAll(false, true);
    }
    auto* rooms = FindManager<RoomManager>();
    const Room* entrance = rooms ? rooms->FindRoom(Room::RoomTypes::Entrance) : nullptr;
    if (!entrance || !rooms->GetCurrentRoom()) return;
    for (const Ref<SocketHandlerBase>& thing : Live(things)) {
        thing->GetGameObject().AddComponent<CloneRespawnDummy>();
        rooms->GetCurrentRoom()->GetRoomSaver().MoveGameObjectToRoom(thing->GetGameObject(), entrance->GetName());
    }
}

}  // namespace Framework::Core::Sharing
