#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTarget.h"
#include "engine/ui/RawImage.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Draws strokes into a picture of its own, which a raw image shows. The drawing is gone with the room.
class RawImageDrawer : public Behaviour {
public:
    /// Not seen while it has nothing to show.
    Ref<RawImage> raw;
    /// How strokes are drawn; without one they are plain.
    Ref<Material> drawMaterial;

    /// A straight stretch of a stroke, between two points in the units of the drawing area. The scale is half its width
    /// as a share of that area. A smooth one has a pale rim.
    virtual void SetupGraphicsAndDrawLine(Vector2 localStart, Vector2 localEnd, float scale, Color drawcol,
                                          bool smooth);
    /// Fills all of it.
    void ResetRendererAndGL(Color backgroundColor);
    /// Shows another picture in place of the drawing.
    WIRED void SetRawTexture(Texture* shown);

    void OnStart() override;
    void OnDestroy() override;

protected:
    /// The drawing and the size of its area.
    void MakeTexture(Vector2Int size, std::string name);

    Ref<RenderTarget> texture;
    float width = 0, height = 0;
};

}  // namespace Framework::Custom
