#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"

namespace Engine {

// Change a sprite over time, as the tweens of transforms do. They belong to the renderer: `KillTweens(renderer)` ends
// them, and leaves those of its transform alone.

Tween TweenColor(SpriteRenderer& target, Color end, float seconds);
/// The opacity alone, from 0 to 1; another tween may change the colour meanwhile.
Tween TweenAlpha(SpriteRenderer& target, float end, float seconds);

}  // namespace Engine
