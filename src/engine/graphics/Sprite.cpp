#include "engine/graphics/Sprite.h"

#include "engine/core/Log.h"

namespace Engine {
namespace {

std::array<Vector2, 4> CornersOf(Rect r) {
    return {r.Min(), Vector2(r.x + r.width, r.y), r.Max(), Vector2(r.x, r.y + r.height)};
}

}  // namespace

Sprite* Sprite::Create(Texture* texture, Rect rectangle, Vector2 pivot, float pixelsPerUnit, SpriteBorder border) {
    const bool isInside = texture && rectangle.width > 0 && rectangle.height > 0 && rectangle.x >= 0 &&
                          rectangle.y >= 0 && rectangle.x + rectangle.width <= texture->GetWidth() &&
                          rectangle.y + rectangle.height <= texture->GetHeight();
    if (!isInside || !(pixelsPerUnit > 0)) {
        Log::Error("No sprite can be cut from " + (texture ? texture->ToText() : "a missing texture"), texture);
        return nullptr;
    }
    Sprite* sprite = Object::Create<Sprite>();
    const Vector2 size(static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight()));
    sprite->_texture = texture;
    sprite->_rectangle = rectangle;
    sprite->_textureArea = {rectangle.x / size.x, rectangle.y / size.y, rectangle.width / size.x,
                            rectangle.height / size.y};
    sprite->_pivot = pivot * rectangle.Size();
    sprite->_pixelsPerUnit = pixelsPerUnit;
    sprite->_border = border;
    return sprite;
}

Sprite* Sprite::Create(Texture* texture, Vector2 pivot, float pixelsPerUnit) {
    const Vector2Int size = texture ? texture->GetSize() : Vector2Int{};
    return Create(texture, {0, 0, static_cast<float>(size.x), static_cast<float>(size.y)}, pivot, pixelsPerUnit);
}

Rect Sprite::GetArea() const {
    const Vector2 corner = -_pivot / _pixelsPerUnit, size = GetSize();
    return {corner.x, corner.y, size.x, size.y};
}

std::array<Vector2, 4> Sprite::GetVertices() const { return CornersOf(GetArea()); }

std::array<Vector2, 4> Sprite::GetTextureCoordinates() const { return CornersOf(_textureArea); }

}  // namespace Engine
