#include "engine/ui/LayoutGroup.h"

namespace Engine {

RectTransform& LayoutGroup::GetRectTransform() const {
    auto* rect = Cast<RectTransform>(&GetTransform());
    return rect ? *rect : GetGameObject().AddComponent<RectTransform>();
}

bool LayoutGroup::IsArrangedFromAbove() const {
    const Transform* parent = GetTransform().GetParent();
    const auto* group = parent ? parent->GetComponent<LayoutGroup>() : nullptr;
    return group && group->IsActiveAndEnabled();
}

void LayoutGroup::ArrangeBelow(GameObject& object) {
    if (auto* group = object.GetComponent<LayoutGroup>(); group && group->IsActiveAndEnabled()) return group->Arrange();
    for (Transform* child : std::vector(object.GetTransform().GetChildren())) ArrangeBelow(child->GetGameObject());
}

void LayoutGroup::Arrange() {
    _items.clear();
    for (Transform* child : GetTransform().GetChildren()) {
        auto* rect = Cast<RectTransform>(child);
        GameObject& object = child->GetGameObject();
        if (!rect || !object.IsActiveSelf()) continue;
        const auto* element = object.GetComponent<LayoutElement>();
        if (element && !element->IsEnabled()) element = nullptr;
        if (element && element->ignoresLayout) continue;
        if (auto* group = object.GetComponent<LayoutGroup>(); group && group->IsActiveAndEnabled()) group->Arrange();

        Vector2 size = rect->GetRect().Size();
        if (element && element->preferredWidth >= 0) size.x = element->preferredWidth;
        if (element && element->preferredHeight >= 0) size.y = element->preferredHeight;
        _items.push_back({rect, size});
    }

    RectTransform& own = GetRectTransform();
    const Vector2 edges(padding.left + padding.right, padding.top + padding.bottom);
    _corners.assign(_items.size(), {});
    const Vector2 used = Place(_items, own.GetRect().Size() - edges, _corners);
    if (fitsChildren && !(own.GetRect().Size() == used + edges)) own.SetSize(used + edges);

    const Vector2 free = own.GetRect().Size() - edges - used;
    const Vector2 lean = GetAnchorPoint(childAlignment);
    const Vector2 start(padding.left + free.x * lean.x, -padding.top - free.y * (1 - lean.y));
    for (size_t i = 0; i < _items.size(); ++i) {
        // Hung on the upper left corner, they keep their places when the group changes its size without them.
        RectTransform& rect = *_items[i].rect;
        const Vector2 corner(0, 1), size = _items[i].size;
        if (!(rect.GetAnchorMin() == corner)) rect.SetAnchorMin(corner);
        if (!(rect.GetAnchorMax() == corner)) rect.SetAnchorMax(corner);
        if (!(rect.GetRect().Size() == size)) rect.SetSize(size);
        const Vector2 pivot = rect.GetPivot();
        const Vector2 place = start + _corners[i] + Vector2(pivot.x * size.x, (pivot.y - 1) * size.y);
        if (!(rect.GetAnchoredPosition() == place)) rect.SetAnchoredPosition(place);
    }
}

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
