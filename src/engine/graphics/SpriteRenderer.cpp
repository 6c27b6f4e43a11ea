#include "engine/graphics/SpriteRenderer.h"

namespace Engine {
namespace {

/// A stretch of a sprite along one axis: where it lies, and which part of the texture it shows.
struct Piece {
    float from, to;
    float textureFrom, textureTo;
};

/// More repetitions than this along one side would be smaller than anyone can see.
constexpr float kMostTiles = 256;

/// Cuts one axis of a sprite: its borders keep their length, and what is between them is stretched or repeated.
void Cut(std::vector<Piece>& pieces, Piece whole, float natural, float low, float high, bool isTiled) {
    pieces.clear();
    const float length = whole.to - whole.from, textureLength = whole.textureTo - whole.textureFrom;
    const float shrink = std::min(1.f, length / std::max(low + high, 1e-6f));
    const float start = whole.from + low * shrink, end = whole.to - high * shrink;
    const float textureStart = whole.textureFrom + textureLength * low / natural;
    const float textureEnd = whole.textureTo - textureLength * high / natural;
    const float tile = natural - low - high;
    if (low > 0) pieces.push_back({whole.from, start, whole.textureFrom, textureStart});
    if (isTiled && tile > 0 && end - start > tile && end - start < tile * kMostTiles) {
        for (float at = start; at < end - 1e-4f; at += tile) {
            const float part = std::min(tile, end - at);
            pieces.push_back({at, at + part, textureStart, textureStart + (textureEnd - textureStart) * part / tile});
        }
    } else if (end > start) {
        const float part = isTiled && tile > 0 ? std::min(1.f, (end - start) / tile) : 1;
        pieces.push_back({start, end, textureStart, textureStart + (textureEnd - textureStart) * part});
    }
    if (high > 0) pieces.push_back({end, whole.to, textureEnd, whole.textureTo});
}

}  // namespace

void SpriteRenderer::SetSprite(Ref<Sprite> sprite) {
    _sprite = sprite;
    ForgetBounds();
}
void SpriteRenderer::SetColor(Color color) {
    _color = color;
    ForgetBounds();
}
void SpriteRenderer::SetFlippedX(bool flip) {
    _flipX = flip;
    ForgetBounds();
}
void SpriteRenderer::SetFlippedY(bool flip) {
    _flipY = flip;
    ForgetBounds();
}
void SpriteRenderer::SetDrawMode(SpriteDrawMode mode) {
    _drawMode = mode;
    ForgetBounds();
}
void SpriteRenderer::SetSize(Vector2 size) {
    _size = size;
    ForgetBounds();
}

Vector2 SpriteRenderer::GetSize() const {
    const Sprite* sprite = _sprite.Get();
    return _size == Vector2() && sprite ? sprite->GetSize() : _size;
}

Rect SpriteRenderer::GetArea(const Sprite& sprite) const {
    Rect area = sprite.GetArea();
    if (_drawMode != SpriteDrawMode::Simple) {
        const Vector2 size = GetSize(), pivot = sprite.GetNormalizedPivot();
        area = {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
    }
    return area;
}

Bounds SpriteRenderer::MeasureBounds() {
    const Sprite* sprite = _sprite.Get();
    const AffineTransform& matrix = GetTransform().GetMatrix();
    if (!sprite) return {matrix.origin, {}};
    const Rect area = GetArea(*sprite);
    const Vector2 center = area.Center();
    const Vector3 x = matrix.xAxis * (area.width / 2), y = matrix.yAxis * (area.height / 2);
    return {matrix.Point({_flipX ? -center.x : center.x, _flipY ? -center.y : center.y}),
            {std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y), std::abs(x.z) + std::abs(y.z)}};
}

void SpriteRenderer::Build(const Sprite& sprite) {
    const AffineTransform& matrix = GetTransform().GetMatrix();
    const Color32 color = ToColor32(_color * GetTint());
    const Rect area = GetArea(sprite), texture = sprite.GetTextureArea();
    const Vector3 right = _flipX ? -matrix.xAxis : matrix.xAxis, up = _flipY ? -matrix.yAxis : matrix.yAxis;
    auto put = [&](QuadVertex* corner, const Piece& x, const Piece& y) {
        const Vector3 left = matrix.origin + right * x.from, across = right * (x.to - x.from);
        const Vector3 bottom = up * y.from, top = up * y.to;
        corner[0] = {left + bottom, {x.textureFrom, y.textureFrom}, color};
        corner[1] = {left + across + bottom, {x.textureTo, y.textureFrom}, color};
        corner[2] = {left + across + top, {x.textureTo, y.textureTo}, color};
        corner[3] = {left + top, {x.textureFrom, y.textureTo}, color};
    };
    const Piece wide{area.x, area.x + area.width, texture.x, texture.x + texture.width};
    const Piece high{area.y, area.y + area.height, texture.y, texture.y + texture.height};
    if (_drawMode == SpriteDrawMode::Simple) {
        put(_quad.data(), wide, high);
        return;
    }
    static std::vector<Piece> columns, rows;
    const SpriteBorder& border = sprite.GetBorder();
    const float unit = sprite.GetPixelsPerUnit();
    const bool isTiled = _drawMode == SpriteDrawMode::Tiled;
    Cut(columns, wide, sprite.GetSize().x, border.left / unit, border.right / unit, isTiled);
    Cut(rows, high, sprite.GetSize().y, border.bottom / unit, border.top / unit, isTiled);
    _pieces.resize(columns.size() * rows.size() * 4);
    QuadVertex* corner = _pieces.data();
    for (const Piece& row : rows)
        for (const Piece& column : columns) put(std::exchange(corner, corner + 4), column, row);
}

void SpriteRenderer::Draw(Batcher& batcher, const Camera&) {
    if (TakeChange()) {
        const Sprite* sprite = _sprite.Get();
        _texture = sprite ? sprite->GetTexture() : nullptr;
        if (_texture) Build(*sprite);
    }
    if (!_texture) return;
    if (_drawMode == SpriteDrawMode::Simple)
        AddQuads(batcher, _texture, _quad);
    else
        AddQuads(batcher, _texture, _pieces);
}

}  // namespace Engine
