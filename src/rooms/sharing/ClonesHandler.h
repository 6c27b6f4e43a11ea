#pragma once

#include <vector>

#include "rooms/sharing/ShareableClone.h"

namespace Framework::Core::Sharing {

/// Sees to it that nobody is there twice: of all loaded copies of a person only the one stays that was saved last.
class ClonesHandler {
public:
    static void HandleClones();

    /// Those who are who the tag says, in their order.
    static std::vector<ShareableClone*> FilterClonesByTag(const std::vector<ShareableClone*>& clones,
                                                          const ShareableTag& tag);
    /// Of these copies the newest stays. What the others hold goes with them, or to the entrance of the town.
    static void DestroyOlderClones(std::vector<ShareableClone*> clones, bool destroySocketItems);
    static void MoveSocketItemsToEntrance(const ShareableClone& clone);

private:
    static std::vector<ShareableClone*> FindClones();
    /// Who is carried by an old copy, and is the newest of its own kind, gets away first.
    static void Rescue(const ShareableClone& old);
};

}  // namespace Framework::Core::Sharing
