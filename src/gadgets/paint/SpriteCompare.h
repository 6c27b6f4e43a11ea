#pragma once

#include "engine/graphics/Sprite.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// Tells whether two pictures are alike: they are equally large, and a small block of pixels is the same in both.
///
/// Sizes and places are pairs of a height and a width, or of a row and a column from the upper left corner.
class SpriteCompare : public Behaviour {
public:
    enum class Corner { TopLeft = 0, TopRight = 1, BottomLeft = 2, BottomRight = 3, Centerish = 4 };
    /// The colours of a block, row by row.
    using PixelBlock = std::vector<Color>;

    Corner spriteSamplingCorner = Corner::Centerish;
    /// How large the block is.
    Vector2 samplingAmmount{3, 3};
    /// One of them follows each comparison.
    FrameworkEvent Match, NoMatch;

    WIRED void CompareSprites(Sprite* spriteA, Sprite* spriteB);
    bool CompareDimensions(const Sprite* spriteA, const Sprite* spriteB);
    bool CompareColors(const Sprite* spriteA, const Sprite* spriteB);

    /// (0, 0) without a sprite.
    static Vector2 GetSpritePixelDimensions(const Sprite* sprite);
    void SetSamplingCorner(Corner corner);
    /// Lays the block into a picture of the size that was measured last.
    void UpdateSamplingCorner();
    PixelBlock GetPixelBlock(const Sprite& sprite) const;

private:
    Vector2 _spriteDimensions, _spriteSamplingStartPoint;
};

}  // namespace Framework::Custom
