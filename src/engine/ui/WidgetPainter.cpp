#include "engine/ui/WidgetPainter.h"

#include "engine/ui/RectTransform.h"

namespace Engine {

void WidgetPainter::Begin(const RectTransform& widget, std::span<const RectTransform* const> windows) {
    _matrix = widget.GetMatrix();
    _pixelsPerUnit = _matrix.yAxis.Length() * _pixelsPerWorldUnit;
    _windows.clear();
    for (const RectTransform* window : windows) {
        const Vector2 origin = window->InverseTransformPoint(_matrix.origin);
        const Vector2 x = window->InverseTransformVector(_matrix.xAxis),
                      y = window->InverseTransformVector(_matrix.yAxis);
        _windows.push_back({x, y, origin, window->GetRect()});
    }
}

void WidgetPainter::AddQuad(GpuTexture* texture, Rect place, Rect area, Color32 color) {
    const Vector2 low = place.Min(), high = place.Max(), from = area.Min(), to = area.Max();
    AddQuad(texture, {{{low, from}, {{high.x, low.y}, {to.x, from.y}}, {high, to}, {{low.x, high.y}, {from.x, to.y}}}},
            color);
}

void WidgetPainter::AddQuad(GpuTexture* texture, const std::array<Corner, 4>& corners, Color32 color) {
    if (color.a == 0) return;
    if (_windows.empty()) return Emit(texture, corners, color);
    _shape.assign(corners.begin(), corners.end());
    for (const Window& window : _windows) {
        // Each side of the window cuts off what lies beyond it.
        for (int side = 0; side < 4 && !_shape.empty(); ++side) {
            auto inside = [&](const Corner& corner) {
                const Vector2 p = window.Map(corner.position), low = window.area.Min(), high = window.area.Max();
                return side == 0 ? p.x - low.x : side == 1 ? high.x - p.x : side == 2 ? p.y - low.y : high.y - p.y;
            };
            _cut.clear();
            for (size_t i = 0; i < _shape.size(); ++i) {
                const Corner &a = _shape[i], &b = _shape[(i + 1) % _shape.size()];
                const float depthA = inside(a), depthB = inside(b);
                if (depthA >= 0) _cut.push_back(a);
                if ((depthA < 0) != (depthB < 0)) {
                    const float part = depthA / (depthA - depthB);
                    _cut.push_back({a.position + (b.position - a.position) * part,
                                    a.textureAt + (b.textureAt - a.textureAt) * part});
                }
            }
            _shape.swap(_cut);
        }
    }
    Emit(texture, _shape, color);
}

void WidgetPainter::Emit(GpuTexture* texture, std::span<const Corner> shape, Color32 color) {
    if (shape.size() < 3) return;
    // A shape of many corners is a fan of quads around its first one.
    const size_t quadCount = (shape.size() - 1) / 2;
    QuadVertex* vertex = _batcher.Add({texture}, quadCount);
    auto put = [&](size_t index) {
        const Corner& corner = shape[std::min(index, shape.size() - 1)];
        *vertex++ = {_matrix.Point(corner.position), corner.textureAt, color};
    };
    for (size_t i = 0; i < quadCount; ++i) {
        put(0);
        for (size_t k = 1; k < 4; ++k) put(i * 2 + k);
    }
}

}  // namespace Engine
