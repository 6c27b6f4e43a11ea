/*
 * Draws strokes as quads into a render target that a raw image shows. MakeTexture must come before
 * OnStart for the drawing to be shown from the start; otherwise the image keeps its own texture.
 * Without a raw image the area has no size, and no lines are drawn.
 */
#include "gadgets/paint/RawImageDrawer.h"

#include "engine/graphics/TargetPainter.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

constexpr int kDrawingDepthBits = 16;
constexpr float kRimWidth = 1.3f, kRimOpacity = 1 / 3.f;

void RawImageDrawer::MakeTexture(Vector2Int size, std::string name) {
    if (raw) {
        width = raw->GetRectTransform().GetWidth();
        height = raw->GetRectTransform().GetHeight();
    }
    texture = RenderTarget::Create(size, std::move(name), kDrawingDepthBits);
    if (texture) texture->hideFlags = HideFlags::DontSave;
}

void RawImageDrawer::OnStart() { SetRawTexture(texture ? texture.Get() : raw ? raw->texture.Get() : nullptr); }

void RawImageDrawer::SetRawTexture(Texture* shown) {
    if (!raw) return;
    raw->texture = shown;
    raw->SetEnabled(shown != nullptr);
}

void RawImageDrawer::ResetRendererAndGL(Color backgroundColor) {
    if (texture) texture->Clear(backgroundColor);
}

void RawImageDrawer::SetupGraphicsAndDrawLine(Vector2 localStart, Vector2 localEnd, float scale, Color drawcol,
                                              bool smooth) {
    if (!texture) {
        Debug::LogWarning(GetType().fullName + " can not use raw image drawer without a texture!", this);
        return;
    }
    if (width <= 0 || height <= 0) return;
    // From here on, places are shares of the area: in one of 400 by 200, the point (100, 100)
    // becomes (0.25, 0.5).
    const Vector2 area(width, height), start = localStart / area, end = localEnd / area, way = end - start;
    const float length = way.Length();
    // The side stands at a right angle to the way. Without a length there is no direction to
    // divide by, and the quad has no width.
    const Vector2 side = length > 0.00001f ? Vector2(way.y, -way.x) / length * scale : Vector2();
    TargetPainter painter(*texture);
    const auto draw = [&](Vector2 half, Color color) {
        painter.DrawQuad({start + half, start - half, end - half, end + half}, color, drawMaterial.Get());
    };
    draw(side, drawcol);
    // With a scale of 0.01 the rim reaches 0.013 to each side, at a third of the opacity.
    if (smooth) draw(side * kRimWidth, drawcol.WithAlpha(drawcol.a * kRimOpacity));
}

void RawImageDrawer::OnDestroy() { DestroyNow(texture.Get()); }

}  // namespace Framework::Custom
