#include "engine/ui/SafeArea.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/RectTransformExtension.h"

namespace Engine {

void SafeArea::Arrange() {
    RectTransform* rect = RectLayout::RT(this);
    const Canvas* canvas = RectLayout::GetRootCanvas(*this);
    if (!rect || !canvas || canvas->mode == CanvasMode::World) return;
    const Rect whole = Canvas::GetPixels(canvas->mode);
    const RectInt& safe = Screen::Get().safeArea;
    const Vector2 low(safe.x, safe.y), high(safe.x + safe.width, safe.y + safe.height);
    const RectLayout::MinMax anchors((low - whole.Min()) / whole.Size(), (high - whole.Min()) / whole.Size());
    if (rect->GetAnchorMin() == anchors.min && rect->GetAnchorMax() == anchors.max && rect->GetSizeDelta() == Vector2())
        return;
    RectLayout::SetAnchors(*rect, anchors);
    rect->SetSizeDelta({});
    rect->SetAnchoredPosition({});
}

}  // namespace Engine
