#pragma once

#include "engine/graphics/Sortable.h"

namespace Engine {

/// Draws its object and everything below as one block, so that nothing else gets between the parts of a character.
/// Groups nest. While one is switched off, what is below sorts one by one in the group above.
class SortingGroup : public Sortable {};

}  // namespace Engine
