#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// How a picture fills its widget. The numbers are stored.
enum class ImageType {
    Simple = 0,
    Sliced = 1,  // its borders are not stretched
    Filled = 2,  // a part of it as a ring shows progress: from the bottom, clockwise
};

/// Shows a sprite; without one a plain rectangle.
class Image : public Graphic {
public:
    Ref<Sprite> sprite;
    ImageType type = ImageType::Simple;
    /// How much of a filled picture is seen, from 0 to 1.
    float fillAmount = 1;
    /// Keeps the picture's proportions, in the middle of the widget.
    bool preservesAspect = false;
    /// Fingers touch it only where the picture is at least as opaque as this; 0 everywhere.
    float touchableOpacity = 0;

    WIRED void SetSprite(Ref<Sprite> newSprite) { sprite = newSprite; }
    /// Makes the widget as large as the sprite: 100 canvas units for one unit of the world.
    void SetNativeSize();

    /// Shown in place of the sprite until it is set to none, such as while a button is pressed. Not saved.
    UNSAVED Ref<Sprite> overrideSprite;

    bool IsTouchedAt(Vector2 point) const override;
    void Paint(WidgetPainter& painter) override;

private:
    const Sprite* GetShownSprite() const { return overrideSprite ? overrideSprite.Get() : sprite.Get(); }
    Rect GetPlace(const Sprite& picture) const;
    void PaintSliced(WidgetPainter& painter, const Sprite& picture, GpuTexture* texture) const;
    void PaintFilled(WidgetPainter& painter, const Sprite& picture, GpuTexture* texture) const;
};

}  // namespace Engine
