/*
 * Blends a wall's colour towards that of a brush while the brush is dragged inside a zone.
 * HandleEnter takes hold of one brush in `_brush`, sets both ends of the blend and hangs the trail
 * on the brush. HandleDrag moves `colorPercentage` on and mixes the colour, and HandleExit lets go
 * of the brush and takes the trail back.
 */
#include "gadgets/paint/WallPainting.h"

#include "engine/core/Copy.h"
#include "engine/core/Time.h"
#include "framework/sound/SoundManager.h"
#include "lighting/FlatLightStatic.h"
#include "rules/holders/DataHolderColor.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Custom {

// A drag event in a frame of 0.02 seconds adds 0.01 to `colorPercentage`.
constexpr float kRepaintSeconds = 2;

/// Opacity doesn't count.
static bool AreColorsEqual(Color first, Color second) { return first.WithAlpha(1) == second.WithAlpha(1); }

void WallPainting::OnStart() {
    if (paintZone) {
        paintZone->onDraggableEnter.Add(this, &WallPainting::HandleEnter);
        paintZone->onDraggableDrag.Add(this, &WallPainting::HandleDrag);
        paintZone->onDraggableExit.Add(this, &WallPainting::HandleExit);
    }
    if (trailPrefab) {
        GameObject& object = Copy(*trailPrefab, GetTransform());
        object.hideFlags = HideFlags::DontSave;
        _trail = object.GetComponentInChildren<TrailRenderer>();
        if (_trail) _trail->SetEmitting(false);
    }
    _audioController = ReserveSoundAt(*this, paintSound);
}

/// It may hang on a brush, which must not take it along to other rooms.
void WallPainting::OnDestroy() {
    if (_trail) Destroy(&_trail->GetGameObject());
}

bool WallPainting::IsBrush(const Draggable* thing) const {
    // With no `brushKeyTag` set nothing is a brush, since the thing's own tag must exist too.
    return thing && thing->keyTag && thing->keyTag == brushKeyTag;
}

void WallPainting::HandleEnter(ZoneEventData&, DraggableEventData& data) {
    if (_brush || !IsBrush(data.draggable.Get())) return;
    auto* holder = data.draggable->GetComponent<DataHolderColor>();
    const auto* wall = GetComponent<SpriteRenderer>();
    if (!holder || !wall) return;
    _brush = data.draggable;
    const Color color = holder->GetValue();
    // The same colour goes on where it stopped, say at 0.5. Another one starts again from 0.
    if (!AreColorsEqual(color, newColor)) {
        newColor = color;
        colorPercentage = 0;
    }
    // The start colour is read at 0 only; read half-way, it would already contain part of the new
    // colour.
    if (colorPercentage <= 0) oldColor = GetDayColor(*wall);
    if (!_trail) return;
    _trail->startColor = color;
    _trail->endColor = color.WithAlpha(0);
    Transform& trail = _trail->GetTransform();
    trail.SetParent(_brush->GetTransform().GetChild(0));
    trail.SetLocalPosition({});
    _trail->SetEmitting(true);
    // Drops points from before the move, so that no streak runs from the wall to the brush.
    _trail->Clear();
}

void WallPainting::HandleDrag(ZoneEventData& zone, DraggableEventData& data) {
    if (!_brush) HandleEnter(zone, data);  // it had to wait for another one
    auto* wall = GetComponent<SpriteRenderer>();
    if (!_brush || data.draggable != _brush || !wall) return;
    if (colorPercentage < 1) {
        colorPercentage += Time::Delta() / kRepaintSeconds;
        // From 1.0 to 0.2, a channel stands at 0.8 after a quarter of the way. The last step may
        // overshoot 1, hence the clamp.
        SetDayColor(*wall, oldColor + (newColor - oldColor) * std::clamp(colorPercentage, 0.f, 1.f));
    }
    TryToPlaySound();
}

void WallPainting::HandleExit(ZoneEventData&, DraggableEventData& data) {
    // A second brush that leaves must not end the painting of the first.
    if (!_brush || data.draggable != _brush) return;
    _brush = nullptr;
    if (!_trail) return;
    _trail->SetEmitting(false);
    _trail->GetTransform().SetParent(&GetTransform());
}

void WallPainting::TryToPlaySound() {
    // Drag events follow one another quickly; starting the sound at each would cut it off at its
    // beginning.
    if (_audioController && !_audioController->IsPlaying()) _audioController->Play();
}

}  // namespace Framework::Custom
