#pragma once

#include "engine/graphics/VisualAsset.h"
#include "engine/graphics/gpu/GpuTexture.h"

namespace Engine {

/// Anything that sprites, widgets and materials can show: a picture, or what a camera films.
class Texture : public VisualAsset {
public:
    int GetWidth() const { return _size.x; }
    int GetHeight() const { return _size.y; }
    Vector2Int GetSize() const { return _size; }

    UNSAVED TextureSampling sampling;

    /// The pixels on the graphics chip, brought up to date; none where there is nothing to show.
    virtual GpuTexture* Prepare() = 0;

protected:
    Vector2Int _size;
};

}  // namespace Engine
