#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/graphics/Sprite.h"

namespace Engine {

/// How a sprite fills its drawn size. The numbers are stored.
enum class SpriteDrawMode { Simple = 0, Sliced = 1, Tiled = 2 };
enum class SpriteMaskInteraction { None = 0, VisibleInsideMask = 1, VisibleOutsideMask = 2 };

/// Shows a sprite where its object stands.
class SpriteRenderer : public Renderer {
public:
    DESIGNED Ref<Sprite> GetSprite() const { return _sprite; }
    WIRED void SetSprite(Ref<Sprite> sprite);
    DESIGNED Color GetColor() const { return _color; }
    WIRED void SetColor(Color color);
    DESIGNED bool IsFlippedX() const { return _flipX; }
    WIRED void SetFlippedX(bool flip);
    DESIGNED bool IsFlippedY() const { return _flipY; }
    WIRED void SetFlippedY(bool flip);

    /// Simple: as large as the sprite. Sliced: stretched to the size, except for its borders. Tiled: repeated.
    DESIGNED SpriteDrawMode GetDrawMode() const { return _drawMode; }
    void SetDrawMode(SpriteDrawMode mode);
    /// In units; that of the sprite until another one is set. Has no effect on a simple sprite.
    DESIGNED Vector2 GetSize() const;
    void SetSize(Vector2 size);

    /// Kept for saves; masks are not drawn.
    DESIGNED SpriteMaskInteraction maskInteraction = SpriteMaskInteraction::None;

protected:
    Bounds MeasureBounds() override;
    ReadyQuads GetReadyQuads() override;

private:
    /// Works out again what depends on the sprite, the material and its own settings.
    void FollowLooks();
    /// Puts the corners where the object stands.
    void Place();
    void CutToPieces(Vector3 corner, Vector3 across, Vector3 up);

    // Worked out anew when something changes.
    Texture* _texture = nullptr;
    SpriteDrawMode _drawMode = SpriteDrawMode::Simple;
    Rect _area;  // what it covers around the pivot; mirrored sides are negative
    std::array<QuadVertex, 4> _quad;
    std::vector<QuadVertex> _pieces;  // in its place when sliced or tiled

    Ref<Sprite> _sprite;
    Color _color = Color::white;
    bool _flipX = false, _flipY = false;
    Vector2 _size;
};

}  // namespace Engine
