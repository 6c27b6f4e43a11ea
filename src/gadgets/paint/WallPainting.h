#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/graphics/TrailRenderer.h"
#include "framework/core/Tags.h"
#include "framework/sound/AudioController.h"
#include "touch/ZoneEventData.h"

namespace Framework::Core {
class Draggable;
class Zone;
}  // namespace Framework::Core

namespace Framework::Custom {

/// A wall that takes the colour of the brush that is moved over it, in two seconds of painting. Behind the brush lies a
/// trail of fresh paint. The wall's `FlatLightReceiver` keeps the colour.
class WallPainting : public Behaviour {
public:
    Ref<Zone> paintZone;
    /// What a brush is. It has a `DataHolderColor`.
    Ref<KeyTag> brushKeyTag;
    /// A template with a trail.
    Ref<GameObject> trailPrefab;
    Ref<AudioClip> paintSound;

    /// How far the wall has come from the old colour to the new one.
    float colorPercentage = 0;
    Color newColor = Color::white, oldColor = Color::white;

    void OnStart() override;
    void OnDestroy() override;

private:
    bool IsBrush(const Draggable* thing) const;
    void HandleEnter(ZoneEventData&, DraggableEventData& data);
    void HandleDrag(ZoneEventData& zone, DraggableEventData& data);
    void HandleExit(ZoneEventData&, DraggableEventData& data);
    void TryToPlaySound();

    Ref<AudioController> _audioController;
    Ref<TrailRenderer> _trail;
    Ref<Draggable> _brush;  // over the wall
};

}  // namespace Framework::Custom
