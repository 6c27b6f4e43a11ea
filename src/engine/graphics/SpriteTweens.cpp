#include "engine/graphics/SpriteTweens.h"

#include "engine/tween/TweenTrack.h"

namespace Engine {

Tween TweenColor(SpriteRenderer& target, Color end, float seconds) {
    return TweenValue(target, &SpriteRenderer::GetColor, &SpriteRenderer::SetColor, end, seconds);
}
Tween TweenAlpha(SpriteRenderer& target, float end, float seconds) {
    return TweenValue(
        target, [](const SpriteRenderer& sprite) { return sprite.GetColor().a; },
        [](SpriteRenderer& sprite, float alpha) { sprite.SetColor(sprite.GetColor().WithAlpha(alpha)); }, end, seconds);
}

}  // namespace Engine
