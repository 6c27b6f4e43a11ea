#pragma once

#include "engine/graphics/gpu/GpuTexture.h"
#include "engine/math/Color.h"

namespace Engine {

/// A texture that can be drawn into.
class GpuTarget {
public:
    GpuTarget() = default;
    GpuTarget(const GpuTarget&) = delete;
    ~GpuTarget() { Release(); }

    bool Exists() const { return _texture.Exists(); }
    /// Transparent at first, or as it was when the app fell asleep. Refused (and logged under the name) with a size of
    /// 0 or one above the chip's limit.
    bool Create(Vector2Int size, bool hasDepth, std::string_view name);
    void Release();

    GpuTexture& GetTexture() { return _texture; }
    unsigned GetId() const { return _id; }
    Vector2Int GetSize() const { return _texture.GetSize(); }

private:
    GpuTexture _texture;
    unsigned _id = 0, _depth = 0;
};

/// Where drawing goes at the moment: a target, or the display. Whoever draws elsewhere for a while holds one of these,
/// and the place before is back in use when it ends.
class DrawingInto {
public:
    DrawingInto(unsigned target, Vector2Int size);
    explicit DrawingInto(GpuTarget& target) : DrawingInto(target.GetId(), target.GetSize()) {}
    DrawingInto(const DrawingInto&) = delete;
    ~DrawingInto();

    /// Leaves everything outside untouched from here on.
    static void SetArea(Rect area);
    /// Fills the area, or the whole target; the colour's channels are not multiplied by its opacity yet.
    static void Clear(Color color);
    /// The pixels as they are stored, rows from the bottom.
    static void Read(RectInt area, Color32* pixels);

private:
    unsigned _before;
    Vector2Int _sizeBefore;
    int _generation;
};

}  // namespace Engine
