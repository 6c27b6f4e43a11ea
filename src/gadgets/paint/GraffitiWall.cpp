/*
 * Paints on a wall by stamping a brush or an eraser into a texture. Dragging a fitting tool
 * through the zone uncovers the graffiti whose number it carries, and holding a pointer on the
 * wall wipes. Both ways meet in `UpdateTexture`, which changes pixels at each call but applies
 * them only at every few. The texture itself is made when it is first needed.
 */
#include "gadgets/paint/GraffitiWall.h"

#include "engine/graphics/SortingGroup.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/Debug.h"
#include "gadgets/paint/Painting.h"
#include "rules/holders/DataHolderInt.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Custom {

void GraffitiWall::OnStart() {
    auto* clickable = GetComponent<Clickable>();
    auto* zone = GetComponent<Zone>();
    // Both parts are needed: if one is missing, no handler is added and the wall neither paints
    // nor wipes.
    if (!clickable) return Debug::Log("The clickable is null!", this);
    if (!zone) return Debug::Log("The zone is null!", this);
    clickable->onPointerHold.Add(this, &GraffitiWall::HandleHold);
    zone->onDraggableEnter.Add(this, &GraffitiWall::HandleEnter);
    zone->onDraggableDrag.Add(this, &GraffitiWall::HandleDrag);
    zone->onDraggableExit.Add(this, &GraffitiWall::HandleExit);
}

void GraffitiWall::OnDestroy() { DestroyPicture(GetComponent<SpriteRenderer>(), _picture.Get()); }

Texture2D* GraffitiWall::GetTexture2D() {
    if (_picture) return _picture.Get();
    auto* renderer = GetComponent<SpriteRenderer>();
    if (!renderer) renderer = &GetGameObject().AddComponent<SpriteRenderer>();
    // A renderer has to be sorted like the group on this object, so order and layer are taken over
    // before the picture is shown.
    if (const auto* group = GetComponent<SortingGroup>()) {
        renderer->SetSortingOrder(group->GetSortingOrder());
        renderer->SetSortingLayerId(group->GetSortingLayerId());
    }
    _picture = ShowNewPicture(*renderer, {textureWidth, textureHeight}, {}, Color::clear);
    return _picture.Get();
}

void GraffitiWall::HandleHold(HoldInputData data) { UpdateTexture(data.worldPosition, true); }

void GraffitiWall::HandleEnter(ZoneEventData&, DraggableEventData& data) {
    if (IsTool(data.draggable.Get(), draggableName)) _updateTimer = 0;
}

void GraffitiWall::HandleDrag(ZoneEventData&, DraggableEventData& data) {
    if (!IsTool(data.draggable.Get(), draggableName)) return;
    auto* number = data.draggable->GetComponent<DataHolderInt>();
    if (!number) return Debug::LogError("Detected graffity but without data holder!", this);
    _graffitiIndex = number->GetValue();
    _can = data.draggable;
    UpdateTexture(data.draggable->GetTransform().GetPosition(), false);
}

// Stamps once more where the can leaves, then forgets it. Other things that leave the zone change
// nothing.
void GraffitiWall::HandleExit(ZoneEventData&, DraggableEventData& data) {
    if (!_can || data.draggable != _can) return;
    UpdateTexture(_can->GetTransform().GetPosition(), false);
    _can = nullptr;
}

void GraffitiWall::UpdateTexture(Vector2 place, bool clear) {
    // With four graffiti the numbers 0 to 3 are known. Wiping needs no number, so it also works
    // before a can has been used.
    const bool isKnown = _graffitiIndex >= 0 && _graffitiIndex < static_cast<int>(graffityTextures.size());
    if (!clear && !isKnown) return;
    ++_updateTimer;
    const auto* box = GetComponent<BoxCollider2D>();
    if (!box) return Debug::Log("No box collider on gameObject", this);
    if (!eraserTexture || !brushTexture) return Debug::Log("eraserTexture or burshTexture are null!!", this);
    Texture2D* picture = GetTexture2D();
    if (!picture) return;

    const Texture2D& stamp = clear ? *eraserTexture : *brushTexture;
    const Texture2D* graffiti = clear ? nullptr : graffityTextures[_graffitiIndex].Get();
    // The stamp's pixel (0, 0) lands on this one, and the rest extends from it towards larger x
    // and y.
    const Vector2Int corner = FindPixel(*picture, place - Vector2(GetTransform().GetPosition()), box->GetSize());
    for (int i = 0; i < stamp.GetHeight(); ++i)
        for (int j = 0; j < stamp.GetWidth(); ++j) {
            const int x = corner.x + j, y = corner.y + i;
            // At the edge of the wall only the part of the stamp that lies on the picture counts.
            if (!HasPixel(*picture, x, y)) continue;
            const float share = stamp.GetPixel(j, i).a;
            if (clear) {
                BlendPixel(*picture, x, y, Color::clear, share);
            } else if (graffiti && HasPixel(*graffiti, x, y)) {
                // Read at the wall's pixel, not the stamp's, so separate strokes uncover parts of
                // one picture that stays in place. Beyond the graffiti's size nothing is painted.
                const Color color = graffiti->GetPixel(x, y);
                // Both alphas count: a brush at 0.5 over a graffiti pixel at 0.8 blends with 0.4.
                BlendPixel(*picture, x, y, color, share * color.a);
            }
        }
    // Applying uploads the whole texture, which is too costly for each call. With
    // `updateEveryXDrag` at 3, two calls only change pixels in memory and the third makes all of
    // them visible.
    if (_updateTimer < updateEveryXDrag) return;
    picture->Apply();
    _updateTimer = 0;
}

}  // namespace Framework::Custom
