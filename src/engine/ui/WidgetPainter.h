#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/graphics/gpu/Batcher.h"
#include "engine/math/AffineTransform.h"
#include "engine/math/Rect.h"

namespace Engine {

class RectTransform;

/// Takes the quads of the widgets of one canvas, moves them to their place in the world and cuts off what a scroll view
/// hides. Widgets that don't cover each other change places where that saves draw calls: first all buttons, then all
/// the words on them.
class WidgetPainter {
public:
    struct Corner {
        Vector2 position;   // in the widget's own space
        Vector2 textureAt;  // 0 to 1
    };

    /// The widget that paints from now on, and the rectangles outside of which nothing of it is seen.
    void Begin(const RectTransform& widget, std::span<const RectTransform* const> windows, float pixelsPerWorldUnit);

    /// Paints the widget larger or smaller than it is, seen from a point in the world.
    void Resize(Vector3 middle, float size);

    /// Without a texture it is a plain colour.
    void AddQuad(GpuTexture* texture, Rect place, Rect textureArea, Color32 color);
    /// Any four corners around a convex shape.
    void AddQuad(GpuTexture* texture, const std::array<Corner, 4>& corners, Color32 color);

    /// How many pixels of the picture one unit of the widget takes, for those who draw in a fitting size.
    float GetPixelsPerUnit() const { return _pixelsPerUnit; }

    /// Hands everything to the batcher.
    void Finish(Batcher& batcher);

private:
    /// Leads from the widget's space into that of a window.
    struct Window {
        Vector2 xAxis, yAxis, origin;
        Rect area;
        Vector2 Map(Vector2 p) const { return xAxis * p.x + yAxis * p.y + origin; }
    };
    struct Area {
        Vector2 low, high;
        void Include(const Area& other);
        bool Covers(const Area& other) const;
    };
    /// Quads of one texture that are drawn together, and the space that each widget's share takes.
    struct Sheet {
        GpuTexture* texture;
        std::vector<QuadVertex> vertices;
        std::vector<Area> areas;
        Area whole;
    };

    void Emit(GpuTexture* texture, std::span<const Corner> shape, Color32 color);
    /// Puts what one widget painted with one texture onto the lowest sheet where it hides nothing that it should not.
    void FinishStroke();
    Sheet& FindSheet(const Area& area);

    float _pixelsPerUnit = 1;
    AffineTransform _matrix;
    std::vector<Window> _windows;
    std::vector<Corner> _shape, _cut;

    std::vector<QuadVertex> _stroke;
    GpuTexture* _strokeTexture = nullptr;
    std::vector<Sheet> _sheets;
    size_t _sheetCount = 0;  // those beyond are kept for later frames
};

}  // namespace Engine
