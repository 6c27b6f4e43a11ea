#pragma once

#include <vector>

#include "engine/math/Vector.h"
#include "engine/ui/LayoutGroup.h"

namespace Engine {

/// Rows of cells of one size.
class GridLayout : public LayoutGroup {
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    /// 0: as many as fit.
    int columnCount = 0;

protected:
    Vector2 Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) override;
};

}  // namespace Engine
