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

void SpriteRenderer::FollowLooks() {
    if (!TakeNewLooks()) return;
    const Sprite* sprite = _sprite.Get();
    _texture = sprite ? sprite->GetTexture() : nullptr;
    _area = {};
    if (!_texture) return;

    _area = sprite->GetArea();
    if (_drawMode != SpriteDrawMode::Simple) {
        const Vector2 size = GetSize(), pivot = sprite->GetNormalizedPivot();
        _area = {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
    }
    if (_flipX) _area = {-_area.x, _area.y, -_area.width, _area.height};
    if (_flipY) _area = {_area.x, -_area.y, _area.width, -_area.height};
    const Color32 color = ToColor32(_color * GetTint());
    const auto textureAt = sprite->GetTextureCoordinates();
    for (size_t i = 0; i < _quad.size(); ++i) _quad[i] = {{}, textureAt[i], color};
}

Bounds SpriteRenderer::MeasureBounds() {
    FollowLooks();
    const AffineTransform& matrix = GetTransform().GetMatrix();
    const Vector3 x = matrix.xAxis * (_area.width / 2), y = matrix.yAxis * (_area.height / 2);
    return {matrix.Point(_area.Center()),
            {std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y), std::abs(x.z) + std::abs(y.z)}};
}

void SpriteRenderer::Place() {
    const AffineTransform& matrix = GetTransform().GetMatrix();
    const Vector3 corner = matrix.Point(_area.Min());
    const Vector3 across = matrix.xAxis * _area.width, up = matrix.yAxis * _area.height;
    _quad[0].position = corner;
    _quad[1].position = corner + across;
    _quad[2].position = corner + across + up;
    _quad[3].position = corner + up;
    if (_drawMode != SpriteDrawMode::Simple) CutToPieces(corner, across, up);
}

void SpriteRenderer::CutToPieces(Vector3 corner, Vector3 across, Vector3 up) {
    static std::vector<Piece> columns, rows;
    const Sprite& sprite = *_sprite;
    const SpriteBorder& border = sprite.GetBorder();
    const Rect texture = sprite.GetTextureArea();
    const Vector2 size = GetSize(), natural = sprite.GetSize();
    const float unit = sprite.GetPixelsPerUnit();
    const bool isTiled = _drawMode == SpriteDrawMode::Tiled;
    Cut(columns, {0, size.x, texture.x, texture.x + texture.width}, natural.x, border.left / unit, border.right / unit,
        isTiled);
    Cut(rows, {0, size.y, texture.y, texture.y + texture.height}, natural.y, border.bottom / unit, border.top / unit,
        isTiled);
    _pieces.clear();
    auto add = [&](float x, float y, Vector2 textureAt) {
        _pieces.push_back({corner + across * (x / size.x) + up * (y / size.y), textureAt, _quad[0].color});
    };
    for (const Piece& row : rows)
        for (const Piece& column : columns) {
            add(column.from, row.from, {column.textureFrom, row.textureFrom});
            add(column.to, row.from, {column.textureTo, row.textureFrom});
            add(column.to, row.to, {column.textureTo, row.textureTo});
            add(column.from, row.to, {column.textureFrom, row.textureTo});
        }
}

Renderer::ReadyQuads SpriteRenderer::GetReadyQuads() {
    if (!_texture) return {};
    Place();
    if (_drawMode == SpriteDrawMode::Simple) return {_texture, _quad};
    return {_texture, _pieces};
}

}  // namespace Engine
