#include "engine/ui/Text.h"

#include "engine/ui/WidgetPainter.h"

namespace Engine {

const TextLayout& Text::LayOut() {
    _style.font = font ? font->GetName() : std::string_view();
    _style.size = fontSize;
    _style.lineSpacing = lineSpacing;
    _style.alignment = GetAlignment(alignment);
    const Vector2 size = GetRectTransform().GetRect().Size();
    return _block.LayOut(text, _style, wraps ? size.x : TextLayout::kUnlimited,
                         shrinks ? std::optional(size) : std::nullopt);
}

void Text::Paint(WidgetPainter& painter) {
    const Vector2 size = LayOut().size;
    const Rect& rect = GetRectTransform().GetRect();
    const Vector2 lean = GetAnchorPoint(alignment);
    const Vector2 corner = rect.Min() + (rect.Size() - size) * lean + Vector2(0, size.y);
    const Color32 paint = GetPaintColor();
    const std::vector<TextQuad>& quads = _block.GetQuads(painter.GetPixelsPerUnit());
    GpuTexture* page = quads.empty() ? nullptr : _block.GetPage()->Prepare();
    for (const TextQuad& quad : quads)
        painter.AddQuad(page, {corner.x + quad.place.x, corner.y + quad.place.y, quad.place.width, quad.place.height},
                        quad.part, paint);
}

}  // namespace Engine
