#pragma once

#include <array>

#include "engine/core/Ref.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Rect.h"

namespace Engine {

/// The parts of a picture that are never stretched, in pixels from its edges.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const SpriteBorder&) const = default;
};

/// A part of a texture, with the point that it turns about and its size in the world.
class Sprite final : public VisualAsset {
public:
    /// The rectangle is in pixels from the texture's bottom left corner, the pivot runs from 0 to 1 over it. None
    /// (logged) where the texture is missing or the rectangle leaves it.
    static Sprite* Create(Texture* texture, Rect rectangle, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
                          SpriteBorder border = {});
    /// The whole texture.
    static Sprite* Create(Texture* texture, Vector2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100);
    /// The picture of that name in the town's content, or none.
    static Sprite* Find(std::string_view name);
    /// Takes the town's pictures that nothing in the loaded scenes shows out of memory and off the graphics chip. They
    /// come back by themselves when they are drawn.
    static void RestUnused();

    Texture* GetTexture() const { return _texture.Get(); }
    Rect GetRectangle() const { return _rectangle; }
    /// In pixels from the rectangle's corner.
    Vector2 GetPivot() const { return _pivot; }
    Vector2 GetNormalizedPivot() const { return _pivot / _rectangle.Size(); }
    float GetPixelsPerUnit() const { return _pixelsPerUnit; }
    const SpriteBorder& GetBorder() const { return _border; }
    /// Its size in the world at a scale of 1.
    Vector2 GetSize() const { return _rectangle.Size() / _pixelsPerUnit; }
    /// What it covers around its pivot, in units.
    Rect GetArea() const;

    // The mesh: four corners, against the clock from the bottom left.
    std::array<Vector2, 4> GetVertices() const;
    std::array<Vector2, 4> GetTextureCoordinates() const;
    std::array<uint16_t, 6> GetTriangles() const { return {0, 1, 2, 2, 3, 0}; }
    /// The rectangle as texture coordinates, 0 to 1.
    Rect GetTextureArea() const { return _textureArea; }

private:
    Ref<Texture> _texture;
    Rect _rectangle, _textureArea;
    Vector2 _pivot;
    float _pixelsPerUnit = 100;
    SpriteBorder _border;
};

}  // namespace Engine
