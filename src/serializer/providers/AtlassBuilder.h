#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture2D.h"
#include "serializer/providers/GuillotinePacker.h"

namespace FastSerializer {

/// One page that is being filled with the small sprites of a load.
class RuntimeAtlass {
public:
    static constexpr int Padding = 2, DoublePadding = 4;

    RuntimeAtlass(int width, int height);
    /// Draws the texture into a free place and answers a sprite over it; none where it does not fit.
    Sprite* TryAddToAtlass(Texture2D& texture, const std::string& name, Vector2 pivot, float pixelsPerUnit,
                           const SpriteBorder& border);
    /// Puts what was drawn into the page's texture. The sprites can be seen from here on.
    void Apply();

private:
    Texture2D* _atlasTexture;
    RenderTarget* _renderTexture;
    GuillotinePacker _packer;
};

/// Packs the small sprites of one load onto shared pages, so that they share a few large textures.
class AtlassBuilder {
public:
    AtlassBuilder(int width, int height) : _width(width), _height(height) {}

    /// On the first page with room for it. None for a texture that is larger than a page.
    Sprite* CreateSprite(Texture2D& texture, const std::string& name, Vector2 pivot, float pixelsPerUnit,
                         const SpriteBorder& border);
    /// Finishes all pages. The builder can be used again.
    void Complete();
    /// Destroys the finished pages, of all builders, whose sprites nothing refers to any more.
    static void DestroyUnused();

private:
    int _width, _height;
    std::vector<std::unique_ptr<RuntimeAtlass>> _atlasses;
};

}  // namespace FastSerializer
