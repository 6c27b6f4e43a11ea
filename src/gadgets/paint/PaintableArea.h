#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture2D.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/InputData.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {
class Clickable;
}
namespace Framework::Actions {
class DataHolderVector2;
}

namespace Framework::Custom {

/// A canvas. Brushes that are carried over it uncover a picture, each its own one, and who has uncovered nearly all of it
/// is done. The child finds it as it was left.
///
/// A brush has `draggableName` in its name, and a `DataHolderInt` with the number of its picture; with -1 it wipes. A
/// `DataHolderVector2` says where it paints, seen from its own place.
class PaintableArea : public Behaviour {
public:
    /// In small letters.
    std::string draggableName = "graffitispray";
    /// Larger ones are shrunk to the canvas.
    std::vector<Ref<Texture2D>> paintedTextures;
    /// Of the empty canvas.
    Color defaultColor{1, 1, 1, 0};
    /// Its opacity shapes each dab; without one they are round.
    Ref<Texture2D> brushTexture;
    /// In pixels. A dab's lower left corner lies so far from the point that is touched.
    int32_t brushRadius = 20;
    /// A finger on it wipes, too.
    Ref<Clickable> eraseClickable;

    /// Looks whether the picture is finished, or the canvas empty, each time a tool leaves.
    bool compareOnExit = false;
    /// Adds what is still missing in a finished picture.
    bool finishOnExit = false;
    /// How much may be missing, or left over.
    int32_t defaultDivergencePercentage = 10;
    /// Only every so many moves of a tool paint.
    int32_t updateEveryXDrag = 1;

    /// Designers are told first.
    FrameworkEvent PaintingFinished, PaintErased;
    Event<int> OnPaintingFinished;
    Event<> OnPaintingErased;

    /// Which picture is finished, or -1.
    int32_t finishedTextureIndex = -1;
    /// The canvas in saves, row by row from the bottom.
    std::vector<Color> pixels;

    WIRED void ErasePainting();
    // Both complete a picture, once a tool has been at work.
    WIRED void FinishLastPainting();
    WIRED void PaintPaintingByIndex(int index);
    WIRED void SetBrushRadius(int radius) { brushRadius = radius; }

    /// A dab, at a place that is counted from the middle of the canvas. The index is that of a picture, or -1.
    void UpdateTexture(Vector2 localPosition, int templateIndex);
    /// Wipes a canvas that is nearly empty after wiping.
    bool IsErased();
    void CompareToLastTemplate(int acceptableMissingPercentage);
    /// As it is painted, so shrunk if need be; or none.
    Texture2D* GetTemplateTexture(int textureIndex) const;
    Texture2D* GetTexture2D() const;

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    struct PixelData {
        int x, y;
        Color color;
    };

    bool FindParts();
    void GenerateShrinkedTextures();
    void SaveTexture();
    void LoadTexture();

    void HandleEnter(ZoneEventData&, DraggableEventData& data);
    void HandleDrag(ZoneEventData& zone, DraggableEventData& data);
    void HandleExit(ZoneEventData&, DraggableEventData& data);
    void HandleEraseHold(HoldInputData data);
    void HandleEraseUp();
    Vector2 FromMiddle(Vector2 place) const { return place - Vector2(GetTransform().GetPosition()); }

    /// Where the lower left corner of a picture lies on the canvas.
    Vector2Int GetOffset(const Texture2D& shown) const;
    /// All pixels of a picture that can be seen, as they should be on the canvas.
    template <class Act>
    void ForEachVisible(const Texture2D& shown, const Act& act) const;
    void FinishPainting(const std::vector<PixelData>& incorrectPixels);
    void PaintAll(int index);
    void TellFinished(int index);

    Ref<SpriteRenderer> _renderer;
    Ref<BoxCollider2D> _area;
    Ref<Texture2D> _ownCanvas;
    std::vector<Ref<Texture2D>> _shrunk;  // none for those that fit
    std::optional<int> _lastTemplate;     // -1 after wiping
    Ref<Draggable> _tool;                 // over the canvas
    int _toolTemplate = -1;
    int _updateTimer = 0;
};

}  // namespace Framework::Custom
