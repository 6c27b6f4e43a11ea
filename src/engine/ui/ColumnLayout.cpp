#include "engine/ui/ColumnLayout.h"

namespace Engine {

Vector2 ColumnLayout::Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) {
    Vector2 used;
    for (const Item& item : items) used.x = std::max(used.x, item.size.x);
    const float width = fitsChildren ? used.x : space.x, lean = GetAnchorPoint(childAlignment).x;
    for (size_t i = 0; i < items.size(); ++i) {
        if (i > 0) used.y += spacing;
        corners[i] = {(width - items[i].size.x) * lean, -used.y};
        used.y += items[i].size.y;
    }
    return {width, used.y};
}

}  // namespace Engine
