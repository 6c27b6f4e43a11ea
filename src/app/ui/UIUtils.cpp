#include "app/ui/UIUtils.h"

#include <limits>

#include "engine/ui/Canvas.h"

namespace Framework::UI {
namespace {

void FitAroundChildren(LayoutGroup& group, bool width, bool height) {
    const RectOffset& padding = group.padding;
    UIUtils::UpdateSize(group.GetRectTransform(), static_cast<float>(padding.left + padding.right),
                        static_cast<float>(padding.top + padding.bottom), width, height);
}

}  // namespace

void UIUtils::UpdateSize(RectTransform& rect, float bonusWidth, float bonusHeight, bool width, bool height) {
    LayoutGroup::ArrangeBelow(rect.GetGameObject());
    constexpr float none = std::numeric_limits<float>::max();
    Vector2 low(none, none), high(-none, -none);
    for (Transform* child : rect.GetChildren()) {
        const auto* widget = Cast<RectTransform>(child);
        if (!widget) continue;
        for (const Vector3& corner : widget->GetWorldCorners()) {
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    }
    Vector2 size;
    if (low.x <= high.x) {
        const Canvas* canvas = Canvas::FindAbove(rect);
        size = (high - low) / (canvas ? canvas->GetScaleFactor() : 1) + Vector2(bonusWidth, bonusHeight);
    }
    if (width) rect.SetWidth(size.x);
    if (height) rect.SetHeight(size.y);
}

void UIUtils::UpdateNestedLayoutOnce(RectTransform& rect, bool width, bool height) {
    const std::vector<LayoutGroup*> groups = rect.GetGameObject().GetComponentsInChildren<LayoutGroup>();
    for (LayoutGroup* group : groups) group->SetEnabled(true);
    for (size_t i = groups.size(); i-- > 0;) FitAroundChildren(*groups[i], width, height);
    for (LayoutGroup* group : groups) group->SetEnabled(false);
}

void UIUtils::UpdateLayoutOnce(LayoutGroup& group, bool width, bool height) {
    group.SetEnabled(true);
    FitAroundChildren(group, width, height);
    group.SetEnabled(false);
}

}  // namespace Framework::UI
