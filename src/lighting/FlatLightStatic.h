#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"
#include "framework/Namespaces.h"

namespace Framework::Core::FlatLight {

// Colours of pictures that may be lit. A colour that is written to the picture itself is gone with the next change of
// light; these change the one that it has by day.

/// For any picture, lit or not.
void SetDayColor(SpriteRenderer& renderer, Color color);
Color GetDayColor(const SpriteRenderer& renderer);
void SetDayAlpha(SpriteRenderer& renderer, float alpha);
Tween TweenDayColor(SpriteRenderer& renderer, Color color, float seconds);
Tween TweenDayAlpha(SpriteRenderer& renderer, float alpha, float seconds);

/// Only for lit pictures: answers the renderer, or none where nobody lights it, and then it keeps its colour.
SpriteRenderer* FlatLightSpriteRendererSetColor(SpriteRenderer* renderer, Color color);
SpriteRenderer* FlatLightSpriteRendererSetAlpha(SpriteRenderer* renderer, float alpha);

/// For a tween that was made elsewhere and writes a lit picture's own colour: what it writes counts as the colour by
/// day, so the light stays on while it runs.
void FlatLightTweenUpdate(Tween tween, SpriteRenderer& renderer);

}  // namespace Framework::Core::FlatLight
