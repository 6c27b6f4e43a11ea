#include "engine/ui/GridLayout.h"

namespace Engine {

Vector2 GridLayout::Place(std::vector<Item>& items, Vector2 space, std::vector<Vector2>& corners) {
    const Vector2 step = cellSize + spacing;
    int columns = columnCount;
    // A little more than fits still counts as fitting: sums of widths are not exact.
    if (columns <= 0) columns = step.x > 0 ? static_cast<int>((space.x + spacing.x + 0.01f) / step.x) : 1;
    columns = std::max(columns, 1);
    for (size_t i = 0; i < items.size(); ++i) {
        items[i].size = cellSize;
        corners[i] = {step.x * (i % columns), -step.y * (i / columns)};
    }
    if (items.empty()) return {};
    const int count = static_cast<int>(items.size()), rows = (count + columns - 1) / columns;
    return step * Vector2(std::min(columns, count), rows) - spacing;
}

}  // namespace Engine
