#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// Change widgets over time, as the tweens of transforms do.

Tween TweenColor(Graphic& target, Color end, float seconds);
Tween TweenAlpha(Graphic& target, float end, float seconds);

Tween TweenAnchoredPosition(RectTransform& target, Vector2 end, float seconds);
Tween TweenAnchoredX(RectTransform& target, float end, float seconds);

}  // namespace Engine
