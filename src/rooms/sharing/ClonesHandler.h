#pragma once

#include <vector>

#include "rooms/sharing/ShareableClone.h"

namespace Framework::Core::Sharing {

/// Sees to it that nobody is there twice: of all loaded copies of a person only the one stays that was saved last.
class ClonesHandler {
public:
    static void HandleClones();

private:
    static std::vector<ShareableClone*> FindClones();
    /// Who is carried by an old copy, and is the newest of its own kind, gets away first.
    static void Rescue(const ShareableClone& old, const std::vector<ShareableClone*>& newest);
};

}  // namespace Framework::Core::Sharing
