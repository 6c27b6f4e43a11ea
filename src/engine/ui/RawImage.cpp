#include "engine/ui/RawImage.h"

#include "engine/ui/WidgetPainter.h"

namespace Engine {

void RawImage::Paint(WidgetPainter& painter) {
    GpuTexture* pixels = texture ? texture->Prepare() : nullptr;
    if (texture && !pixels) return;
    painter.AddQuad(pixels, GetRectTransform().GetRect(), textureArea, GetPaintColor());
}

}  // namespace Engine
