#pragma once

#include "characters/CharacterBase.h"
#include "parts/DraggableTwins.h"

namespace Framework::Custom {

/// A glove: whoever puts it on one hand wears its twin on the other.
class Gloves : public DraggableTwins {
public:
    static bool IsSocketFromParentCharacter(const Socket& foundSocket, const CharacterBase& parentCharacter);

protected:
    void FindSocketAndInstantiate(Socket* socket) override;
};

}  // namespace Framework::Custom
