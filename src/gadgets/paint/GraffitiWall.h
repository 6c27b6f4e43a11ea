#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "touch/InputData.h"
#include "touch/ZoneEventData.h"

namespace Framework::Custom {

/// A wall on which spray cans uncover pictures, and a finger rubs them off. It is clean again at the next visit.
///
/// A can has `draggableName` in its name, and a `DataHolderInt` with the number of its picture. The wall's own place is
/// its lower left corner, and its box is as large as the picture. Dabs begin at the point that is touched.
class GraffitiWall : public Behaviour {
public:
    /// In pixels, a hundred a unit.
    int32_t textureWidth = 330, textureHeight = 146;
    std::vector<Ref<Texture2D>> graffityTextures;
    /// Their opacity shapes the dabs of cans and of fingers.
    Ref<Texture2D> brushTexture, eraserTexture;
    /// In small letters.
    std::string draggableName = "graffitispray";
    /// The wall shows every so many dabs at once.
    int32_t updateEveryXDrag = 0;

    /// The picture on the wall, which is made when it is first needed.
    Texture2D* GetTexture2D();

    void OnStart() override;
    void OnDestroy() override;

private:
    void HandleHold(HoldInputData data);
    void HandleEnter(ZoneEventData&, DraggableEventData& data);
    void HandleDrag(ZoneEventData&, DraggableEventData& data);
    void HandleExit(ZoneEventData&, DraggableEventData& data);
    void UpdateTexture(Vector2 place, bool clear);

    Ref<Texture2D> _picture;
    Ref<Draggable> _can;     // that sprays
    int _graffitiIndex = 0;  // its picture
    int _updateTimer = 0;
};

}  // namespace Framework::Custom
