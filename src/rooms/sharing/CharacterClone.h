#pragma once

#include "rooms/sharing/ShareableClone.h"

namespace Framework::Core::Sharing {

/// Stands on every person of the town.
class CharacterClone : public ShareableClone {
public:
    Ref<CharacterTag> characterTag;

    Framework::Core::ShareableTag* GetShareableTag() const override { return characterTag.Get(); }
};

}  // namespace Framework::Core::Sharing
