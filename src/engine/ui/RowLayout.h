#pragma once

#include <vector>

#include "engine/math/Vector.h"
#include "engine/ui/LayoutGroup.h"

namespace Engine {

/// Side by side, from the left.
class RowLayout : public LayoutGroup {
public:
    float spacing = 0;

protected:
    Vector2 Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) override;
};

}  // namespace Engine
