#include "engine/ui/WidgetPainter.h"

#include "engine/ui/RectTransform.h"

namespace Engine {

void WidgetPainter::Begin(const RectTransform& widget, std::span<const RectTransform* const> windows,
                          float pixelsPerWorldUnit) {
    FinishStroke();
    _matrix = widget.GetMatrix();
    _pixelsPerUnit = _matrix.yAxis.Length() * pixelsPerWorldUnit;
    _windows.clear();
    for (const RectTransform* window : windows) {
        const Vector2 origin = window->InverseTransformPoint(_matrix.origin);
        const Vector2 x = window->InverseTransformVector(_matrix.xAxis),
                      y = window->InverseTransformVector(_matrix.yAxis);
        _windows.push_back({x, y, origin, window->GetRect()});
    }
}

void WidgetPainter::Resize(Vector3 middle, float size) {
    _matrix.xAxis = _matrix.xAxis * size;
    _matrix.yAxis = _matrix.yAxis * size;
    _matrix.origin = middle + (_matrix.origin - middle) * size;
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
    if (texture != _strokeTexture) FinishStroke();
    _strokeTexture = texture;
    // A shape of many corners is a fan of quads around its first one.
    auto put = [&](size_t index) {
        const Corner& corner = shape[std::min(index, shape.size() - 1)];
        _stroke.push_back({_matrix.Point(corner.position), corner.textureAt, color});
    };
    for (size_t i = 1; i + 1 < shape.size(); i += 2) {
        put(0);
        for (size_t k = 0; k < 3; ++k) put(i + k);
    }
}

// Sheets ------------------------------------------------------------------------------------------------------------

void WidgetPainter::Area::Include(const Area& other) {
    low = {std::min(low.x, other.low.x), std::min(low.y, other.low.y)};
    high = {std::max(high.x, other.high.x), std::max(high.y, other.high.y)};
}

bool WidgetPainter::Area::Covers(const Area& other) const {
    return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
}

void WidgetPainter::FinishStroke() {
    if (_stroke.empty()) return;
    Area area{_stroke[0].position, _stroke[0].position};
    for (const QuadVertex& vertex : _stroke) area.Include({vertex.position, vertex.position});
    Sheet& sheet = FindSheet(area);
    sheet.vertices.insert(sheet.vertices.end(), _stroke.begin(), _stroke.end());
    sheet.areas.push_back(area);
    sheet.whole.Include(area);
    _stroke.clear();
}

WidgetPainter::Sheet& WidgetPainter::FindSheet(const Area& area) {
    for (size_t i = _sheetCount; i-- > 0;) {
        Sheet& sheet = _sheets[i];
        if (sheet.texture == _strokeTexture) return sheet;
        const bool isCovered = sheet.whole.Covers(area) && std::any_of(sheet.areas.begin(), sheet.areas.end(),
                                                                       [&](const Area& a) { return a.Covers(area); });
        if (isCovered) break;
    }
    if (_sheetCount == _sheets.size()) _sheets.emplace_back();
    Sheet& sheet = _sheets[_sheetCount++];
    sheet.texture = _strokeTexture;
    sheet.vertices.clear();
    sheet.areas.clear();
    sheet.whole = area;
    return sheet;
}

void WidgetPainter::Finish(Batcher& batcher) {
    FinishStroke();
    for (size_t i = 0; i < _sheetCount; ++i) {
        const Sheet& sheet = _sheets[i];
        QuadVertex* place = batcher.Add({sheet.texture}, sheet.vertices.size() / 4);
        std::copy(sheet.vertices.begin(), sheet.vertices.end(), place);
    }
    _sheetCount = 0;
}

}  // namespace Engine
