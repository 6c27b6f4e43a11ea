#include "engine/ui/LayoutGroup.h"

#include "engine/ui/LayoutElement.h"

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

}  // namespace Engine
