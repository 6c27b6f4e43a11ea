#pragma once

#include <optional>

#include "engine/graphics/Texture.h"
#include "engine/graphics/gpu/GpuTarget.h"

namespace Engine {

/// A texture that cameras and code draw into.
class RenderTarget final : public Texture {
public:
    /// None (logged) for a size of 0 or one above the device's limit.
    static RenderTarget* Create(Vector2Int size, std::string name = "", int depthBits = 0);

    /// Drawing goes here while the answer lives; it is empty where nothing can be drawn.
    std::optional<DrawingInto> Use();
    void Clear(Color color = Color::clear);
    /// Gives its memory back; the next use makes it anew.
    void Release() { _gpu.Release(); }

    GpuTexture* Prepare() override;

private:
    int _depthBits = 0;
    GpuTarget _gpu;
};

}  // namespace Engine
