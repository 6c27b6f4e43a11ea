#include "engine/ui/SafeArea.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/Canvas.h"

namespace Engine {

void SafeArea::Arrange() {
    auto* rect = Cast<RectTransform>(&GetTransform());
    const Canvas* canvas = Canvas::FindAbove(*this);
    if (!rect || !canvas || canvas->GetRoot().mode == CanvasMode::World) return;
    const Rect whole = Canvas::GetPixels(canvas->GetRoot().mode);
    const RectInt& safe = Screen::Get().safeArea;
    auto toPart = [&](float x, float y) {
        return Vector2(std::clamp((x - whole.x) / whole.width, 0.f, 1.f),
                       std::clamp((y - whole.y) / whole.height, 0.f, 1.f));
    };
    const Vector2 low = toPart(safe.x, safe.y), high = toPart(safe.x + safe.width, safe.y + safe.height);
    if (rect->GetAnchorMin() == low && rect->GetAnchorMax() == high && rect->GetSizeDelta() == Vector2()) return;
    rect->SetAnchorMin(low);
    rect->SetAnchorMax(high);
    rect->SetSizeDelta({});
    rect->SetAnchoredPosition({});
}

}  // namespace Engine
