#include "engine/ui/Image.h"

#include "engine/graphics/Texture2D.h"
#include "engine/math/Numbers.h"
#include "engine/ui/WidgetPainter.h"

namespace Engine {
namespace {

constexpr float kUnitsPerWorldUnit = 100;

}  // namespace

void Image::SetNativeSize() {
    if (const Sprite* picture = sprite.Get()) GetRectTransform().SetSize(picture->GetSize() * kUnitsPerWorldUnit);
}

Rect Image::GetPlace(const Sprite& picture) const {
    const Rect& rect = GetRectTransform().GetRect();
    if (!preservesAspect || picture.GetSize().y <= 0 || rect.height <= 0) return rect;
    const float ratio = picture.GetSize().x / picture.GetSize().y;
    const Vector2 size = rect.width > rect.height * ratio ? Vector2(rect.height * ratio, rect.height)
                                                          : Vector2(rect.width, rect.width / ratio);
    const Vector2 corner = rect.Center() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

bool Image::IsTouchedAt(Vector2 point) const {
    const Sprite* picture = GetShownSprite();
    auto* texture = picture ? Cast<Texture2D>(picture->GetTexture()) : nullptr;
    if (touchableOpacity <= 0 || !texture) return true;
    const Rect place = GetPlace(*picture), pixels = picture->GetRectangle();
    if (!place.Contains(point)) return false;
    const Vector2 at = pixels.Min() + (point - place.Min()) / place.Size() * pixels.Size();
    return texture->GetPixel(static_cast<int>(at.x), static_cast<int>(at.y)).a >= touchableOpacity;
}

void Image::Paint(WidgetPainter& painter) {
    const Sprite* picture = GetShownSprite();
    if (!picture) return painter.AddQuad(nullptr, GetRectTransform().GetRect(), {}, GetPaintColor());
    GpuTexture* texture = picture->GetTexture() ? picture->GetTexture()->Prepare() : nullptr;
    if (!texture) return;
    if (type == ImageType::Sliced)
        PaintSliced(painter, *picture, texture);
    else if (type == ImageType::Filled && fillAmount < 1)
        PaintFilled(painter, *picture, texture);
    else
        painter.AddQuad(texture, GetPlace(*picture), picture->GetTextureArea(), GetPaintColor());
}

void Image::PaintSliced(WidgetPainter& painter, const Sprite& picture, GpuTexture* texture) const {
    const Rect place = GetRectTransform().GetRect(), area = picture.GetTextureArea();
    const SpriteBorder& border = picture.GetBorder();
    const Vector2 pixels = picture.GetRectangle().Size();
    const float unit = kUnitsPerWorldUnit / picture.GetPixelsPerUnit();
    // Each axis has four lines; borders that don't fit side by side shrink.
    auto cut = [](float from, float length, float low, float high, float(&lines)[4]) {
        const float shrink = low + high > length ? length / (low + high) : 1;
        lines[0] = from;
        lines[1] = from + low * shrink;
        lines[2] = from + length - high * shrink;
        lines[3] = from + length;
    };
    float x[4], y[4], u[4], v[4];
    cut(place.x, place.width, border.left * unit, border.right * unit, x);
    cut(place.y, place.height, border.bottom * unit, border.top * unit, y);
    cut(area.x, area.width, border.left / pixels.x * area.width, border.right / pixels.x * area.width, u);
    cut(area.y, area.height, border.bottom / pixels.y * area.height, border.top / pixels.y * area.height, v);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.width <= 0 || part.height <= 0) continue;
            painter.AddQuad(texture, part, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]},
                            GetPaintColor());
        }
    }
}

void Image::PaintFilled(WidgetPainter& painter, const Sprite& picture, GpuTexture* texture) const {
    const Rect place = GetPlace(picture), area = picture.GetTextureArea();
    auto corner = [&](Vector2 part) {  // from 0 to 1 over the picture
        return WidgetPainter::Corner{place.Min() + part * place.Size(), area.Min() + part * area.Size()};
    };
    // Quarter by quarter: from the middle of one side over the corner to the middle of the next.
    const Vector2 middle(0.5f, 0.5f), down(0, -0.5f), left(-0.5f, 0);
    const Vector2 sides[] = {down, left, -down, -left, down};
    const float quarters = Clamp01(fillAmount) * 4;
    for (int i = 0; i < 4 && quarters > i; ++i) {
        const float angle = std::min(quarters - i, 1.f) * 90;
        const Vector2 from = sides[i], to = sides[i + 1];
        const float slope = std::tan(std::min(angle, 90 - angle) * 0.0174532925f);
        const Vector2 end = angle <= 45 ? from + to * slope : to + from * slope;
        const Vector2 around = angle <= 45 ? end : from + to;
        painter.AddQuad(texture, {corner(middle), corner(middle + from), corner(middle + around), corner(middle + end)},
                        GetPaintColor());
    }
}

}  // namespace Engine
