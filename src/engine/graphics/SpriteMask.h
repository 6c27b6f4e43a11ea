#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/SortingLayers.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

/// Where sprites that ask for it would be hidden or shown. Its settings are kept; nothing in the town needs it drawn.
class SpriteMask : public Behaviour {
public:
    DESIGNED Ref<Sprite> sprite;
    DESIGNED float alphaCutoff = 0.2f;
    DESIGNED bool isCustomRangeActive = false;
    DESIGNED int32_t frontSortingLayerId = SortingLayers::Default;
    DESIGNED int32_t frontSortingOrder = 0;
    DESIGNED int32_t backSortingLayerId = SortingLayers::Default;
    DESIGNED int32_t backSortingOrder = 0;
};

}  // namespace Engine
