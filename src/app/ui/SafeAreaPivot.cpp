#include "app/ui/SafeAreaPivot.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/RectTransformExtension.h"

namespace Framework::UI {

void SafeAreaPivot::UpdatePos() {
    RectTransform* rect = RectLayout::RT(this);
    const Canvas* canvas = RectLayout::GetRootCanvas(*this);
    if (!rect || !rect->GetParentRect() || !canvas) return;
    const Rect own = RectLayout::GetPixelRect(*rect, *canvas);
    const Rect whole = RectLayout::GetPixelRect(canvas->GetRectTransform(), *canvas);
    const bool isLeft = _pivotDirection == PivotDirection::AnchorLeft;

    float inset = 0;  // of the notches, in pixels
    for (const RectInt& notch : Screen::Get().cutouts) {
        const Rect area(notch.x, notch.y, notch.width, notch.height);
        if (area.y > own.Max().y || area.Max().y < own.y) continue;
        if (isLeft && area.x <= 0) inset = std::max(inset, area.Max().x - whole.x);
        if (!isLeft && area.Max().x + 1 >= Screen::Get().size.x) inset = std::max(inset, whole.Max().x - area.x);
    }
    const float distance = _distance + inset * canvas->GetRectTransform().GetWidth() / std::max(whole.width, 1.f);
    if (isLeft)
        RectLayout::MoveLeftInside(*rect, distance);
    else
        RectLayout::MoveRightInside(*rect, distance);
}

}  // namespace Framework::UI
