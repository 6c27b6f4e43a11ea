#pragma once

#include "characters/drawer/MenuCharacterElement.h"

namespace Framework::Custom {

/// Something on a person that makes the picture for the drawer itself, below the given parent: in a frame of its own, or
/// with a crown above.
class IMenuCharacterElementProvider {
public:
    virtual ~IMenuCharacterElementProvider() = default;
    virtual MenuCharacterElement& GetInstance(Transform& elementsParent) = 0;
};

}  // namespace Framework::Custom
