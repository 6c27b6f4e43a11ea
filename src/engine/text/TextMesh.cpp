#include "engine/text/TextMesh.h"

#include "engine/graphics/Camera.h"

namespace Engine {

Rect TextMesh::LayOut() {
    _style.font = _font ? _font->GetName() : std::string_view();
    _style.size = _characterSize * _fontSize / 10;
    _style.lineSpacing = _lineSpacing;
    _style.alignment = _alignment;
    const Vector2 size = _block.LayOut(_text, _style).size, corner = -(size * GetAnchorPoint(_anchor));
    return {corner.x, corner.y, size.x, size.y};
}

Bounds TextMesh::MeasureBounds() {
    const Rect area = LayOut();
    const AffineTransform& matrix = GetTransform().GetMatrix();
    const Vector3 x = matrix.xAxis * (area.width / 2), y = matrix.yAxis * (area.height / 2);
    return {matrix.Point({area.Center(), _offsetZ}),
            {std::abs(x.x) + std::abs(y.x), std::abs(x.y) + std::abs(y.y), std::abs(x.z) + std::abs(y.z)}};
}

void TextMesh::Draw(Batcher& batcher, const Camera& camera) {
    const Rect area = LayOut();
    const AffineTransform& matrix = GetTransform().GetMatrix();
    const float pixelsPerUnit = matrix.yAxis.Length() * camera.GetPixelRect().height / (2 * camera.orthographicSize);
    const std::vector<TextQuad>& quads = _block.GetQuads(pixelsPerUnit);
    if (quads.empty()) return;
    const Color32 color = ToColor32(_color * GetTint());
    QuadVertex* corner = batcher.Add({_block.GetPage()->Prepare()}, quads.size());
    const Vector2 start(area.x, area.y + area.height);
    for (const TextQuad& quad : quads) {
        const Vector2 low = start + quad.place.Min(), high = start + quad.place.Max();
        const Vector2 from = quad.part.Min(), to = quad.part.Max();
        *corner++ = {matrix.Point({low, _offsetZ}), from, color};
        *corner++ = {matrix.Point({high.x, low.y, _offsetZ}), {to.x, from.y}, color};
        *corner++ = {matrix.Point({high, _offsetZ}), to, color};
        *corner++ = {matrix.Point({low.x, high.y, _offsetZ}), {from.x, to.y}, color};
    }
}

}  // namespace Engine
