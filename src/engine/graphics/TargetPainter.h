#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTarget.h"

namespace Engine {

/// Draws into a render target by hand, one piece after another, while it lives.
class TargetPainter {
public:
    /// The target is measured by this area: {0, 0, 1, 1} from the bottom left, or with a negative height downwards from
    /// the top, as {0, height, width, -height}.
    TargetPainter(RenderTarget& target, Rect area = {0, 0, 1, 1});
    ~TargetPainter();

    /// The whole texture, upright, through all passes of the material; without one like a sprite.
    void DrawTexture(Texture& texture, Rect place, const Material* material = nullptr);
    /// A plain quad, its corners in their order around it.
    void DrawQuad(const std::array<Vector2, 4>& corners, Color color, const Material* material = nullptr);

private:
    void Draw(GpuTexture* pixels, const std::array<Vector2, 4>& corners, Color color, const Material* material);

    std::optional<DrawingInto> _scope;
    bool _isDownwards;
};

}  // namespace Engine
