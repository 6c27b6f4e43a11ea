#include "app/ui/SafeAreaPivot.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"

namespace Framework::UI {
namespace {

/// What the widget covers of the screen, in pixels.
Rect GetPixelRect(const RectTransform& rect, const Canvas& canvas) {
    const Camera* camera = canvas.mode == CanvasMode::Overlay ? nullptr : Camera::GetMain();
    const auto corners = rect.GetWorldCorners();
    const Vector2 low = camera ? camera->WorldToScreenPoint(corners[0]) : corners[0];
    const Vector2 high = camera ? camera->WorldToScreenPoint(corners[2]) : corners[2];
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

void SafeAreaPivot::UpdatePos() {
    auto* rect = Cast<RectTransform>(&GetTransform());
    const RectTransform* parent = rect ? rect->GetParentRect() : nullptr;
    const Canvas* nearest = Canvas::FindAbove(*this);
    if (!parent || !nearest) return;
    const Canvas& canvas = nearest->GetRoot();
    const Rect own = GetPixelRect(*rect, canvas), whole = GetPixelRect(canvas.GetRectTransform(), canvas);
    const bool isLeft = _pivotDirection == PivotDirection::AnchorLeft;

    float inset = 0;  // of the notches, in pixels
    for (const RectInt& notch : Screen::Get().cutouts) {
        const Rect area(notch.x, notch.y, notch.width, notch.height);
        if (area.y > own.Max().y || area.Max().y < own.y) continue;
        if (isLeft && area.x <= 0) inset = std::max(inset, area.Max().x - whole.x);
        if (!isLeft && area.Max().x + 1 >= Screen::Get().size.x) inset = std::max(inset, whole.Max().x - area.x);
    }
    const float distance = _distance + inset * canvas.GetRectTransform().GetWidth() / std::max(whole.width, 1.f);

    // In the parent's space.
    const Rect& outer = parent->GetRect();
    const float left = rect->GetLocalPosition().x + rect->GetRect().x;
    const float wanted = isLeft ? outer.x + distance : outer.Max().x - distance - rect->GetWidth();
    const Vector2 place = rect->GetAnchoredPosition();
    if (left != wanted) rect->SetAnchoredPosition({place.x + wanted - left, place.y});
}

}  // namespace Framework::UI
