#include "engine/ui/RowLayout.h"

namespace Engine {

Vector2 RowLayout::Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) {
    Vector2 used;
    for (const Item& item : items) used.y = std::max(used.y, item.size.y);
    const float height = fitsChildren ? used.y : space.y, drop = 1 - GetAnchorPoint(childAlignment).y;
    for (size_t i = 0; i < items.size(); ++i) {
        if (i > 0) used.x += spacing;
        corners[i] = {used.x, -(height - items[i].size.y) * drop};
        used.x += items[i].size.x;
    }
    return {used.x, height};
}

}  // namespace Engine
