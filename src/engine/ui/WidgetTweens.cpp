#include "engine/ui/WidgetTweens.h"

#include "engine/tween/TweenTrack.h"

namespace Engine {

Tween TweenColor(Graphic& target, Color end, float seconds) {
    return TweenValue(
        target, [](const Graphic& graphic) { return graphic.color; },
        [](Graphic& graphic, Color color) { graphic.color = color; }, end, seconds);
}
Tween TweenAlpha(Graphic& target, float end, float seconds) {
    return TweenValue(
        target, [](const Graphic& graphic) { return graphic.color.a; },
        [](Graphic& graphic, float alpha) { graphic.color.a = alpha; }, end, seconds);
}

Tween TweenAnchoredPosition(RectTransform& target, Vector2 end, float seconds) {
    return TweenValue(target, &RectTransform::GetAnchoredPosition, &RectTransform::SetAnchoredPosition, end, seconds);
}
Tween TweenAnchoredX(RectTransform& target, float end, float seconds) {
    return TweenValue(
        target, [](const RectTransform& rect) { return rect.GetAnchoredPosition().x; },
        [](RectTransform& rect, float x) {
            rect.SetAnchoredPosition({x, rect.GetAnchoredPosition().y});
        },
        end, seconds);
}

}  // namespace Engine
