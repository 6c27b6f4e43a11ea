/*
 * Compares a small block of pixels taken from the same place in two sprites. CompareSprites first
 * measures both; the height and width of the first stay in `_spriteDimensions`, and
 * UpdateSamplingCorner derives the block's start from them. GetPixelBlock then draws each sprite
 * into a temporary texture and reads the block out of it. CompareColors alone doesn't measure, so
 * it places the block by the last CompareDimensions.
 */
#include "gadgets/paint/SpriteCompare.h"

#include "engine/graphics/TargetPainter.h"
#include "engine/graphics/Texture2D.h"

namespace Framework::Custom {

/// Pictures share large pages, so the one that is asked for is drawn by itself.
static Ref<Texture2D> GetReadableCopy(const Sprite& sprite) {
    // The whole page is drawn, shifted so that this part's corner lands on the target's origin. A
    // part at (128, 64) draws the page at (-128, -64), and the rest falls outside the target.
    const Rect part = sprite.GetRectangle();
    const Vector2Int size{static_cast<int>(part.width), static_cast<int>(part.height)};
    Texture* page = sprite.GetTexture();
    RenderTarget* target = page ? RenderTarget::Create(size, "compared") : nullptr;
    if (!target) return nullptr;
    target->Clear();
    {
        TargetPainter painter(*target, {0, 0, part.width, part.height});
        painter.DrawTexture(
            *page, {-part.x, -part.y, static_cast<float>(page->GetWidth()), static_cast<float>(page->GetHeight())});
    }
    // The caller owns the copy; GetPixelBlock destroys it as soon as it has read its pixels.
    Texture2D* copy = Texture2D::Create(size);
    if (copy) copy->Read(*target, {0, 0, size.x, size.y});
    Object::DestroyNow(target);
    return copy;
}

Vector2 SpriteCompare::GetSpritePixelDimensions(const Sprite* sprite) {
    return sprite ? Vector2(sprite->GetRectangle().height, sprite->GetRectangle().width) : Vector2();
}

void SpriteCompare::SetSamplingCorner(Corner corner) {
    spriteSamplingCorner = corner;
    UpdateSamplingCorner();
}

void SpriteCompare::UpdateSamplingCorner() {
    // A picture 64 high and 32 wide with a block of 3 by 3 leaves a rest of (61, 29). TopRight
    // then starts at row 0, column 29 and covers columns 29 to 31.
    const Vector2 size = _spriteDimensions, rest = size - samplingAmmount;
    switch (spriteSamplingCorner) {
        case Corner::TopLeft:
            _spriteSamplingStartPoint = {0, 0};
            break;
        case Corner::TopRight:
            _spriteSamplingStartPoint = {0, rest.y};
            break;
        case Corner::BottomLeft:
            _spriteSamplingStartPoint = {rest.x, 0};
            break;
        case Corner::BottomRight:
            _spriteSamplingStartPoint = rest;
            break;
        case Corner::Centerish:
            // The block begins at the middle and isn't centred on it: with 64 rows it covers rows
            // 32 to 34.
            _spriteSamplingStartPoint = size / 2;
            break;
    }
}

SpriteCompare::PixelBlock SpriteCompare::GetPixelBlock(const Sprite& sprite) const {
    PixelBlock block;
    const Ref<Texture2D> copy = GetReadableCopy(sprite);
    if (!copy) return block;
    // Half pixels are cut off, so a start of 2.5 reads from 2. Rows count from the top but the
    // texture's from the bottom: in a height of 10, row 0 is read at y = 9.
    const int row = static_cast<int>(_spriteSamplingStartPoint.x),
              column = static_cast<int>(_spriteSamplingStartPoint.y);
    // Outside of the picture its nearest pixel counts.
    for (int i = 0; i < static_cast<int>(samplingAmmount.x); ++i)
        for (int j = 0; j < static_cast<int>(samplingAmmount.y); ++j)
            block.push_back(copy->GetPixel(column + j, copy->GetHeight() - 1 - row - i));
    DestroyNow(copy.Get());
    return block;
}

bool SpriteCompare::CompareDimensions(const Sprite* spriteA, const Sprite* spriteB) {
    // Two missing sprites both measure (0, 0) and pass here; CompareColors then turns them down.
    _spriteDimensions = GetSpritePixelDimensions(spriteA);
    return _spriteDimensions == GetSpritePixelDimensions(spriteB);
}

bool SpriteCompare::CompareColors(const Sprite* spriteA, const Sprite* spriteB) {
    if (!spriteA || !spriteB) return false;
    if (spriteA == spriteB) return true;
    UpdateSamplingCorner();
    return GetPixelBlock(*spriteA) == GetPixelBlock(*spriteB);
}

void SpriteCompare::CompareSprites(Sprite* spriteA, Sprite* spriteB) {
    (CompareDimensions(spriteA, spriteB) && CompareColors(spriteA, spriteB) ? Match : NoMatch).Invoke();
}

}  // namespace Framework::Custom
