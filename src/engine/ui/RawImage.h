#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// Shows a texture that is made while the town runs: a photo, a downloaded picture, what a camera films. Without one it
/// is a plain rectangle.
class RawImage : public Graphic {
public:
    Ref<Texture> texture;
    /// The part of the texture that is seen, from 0 to 1.
    Rect textureArea{0, 0, 1, 1};

    void Paint(WidgetPainter& painter) override;
};

}  // namespace Engine
