#include "ambience/WeatherRoomInAirElement.h"

#include "engine/core/World.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TweenTrack.h"

namespace Framework::Custom {

void WeatherRoomInAirElement::OnCreate() {
    for (const WeatherElement& element : weatherElements) {
        element.spriteRenderer->SetSize(element.minSpriteRendererSize);
        element.spriteRenderer->SetEnabled(false);
    }
}

void WeatherRoomInAirElement::Halt(WeatherElement& element, float progress, bool firstStart) {
    element.tween.Kill();
    if (firstStart)
        element.spriteRenderer->SetSize(Lerp(element.minSpriteRendererSize, element.maxSpriteRendererSize, progress));
}

void WeatherRoomInAirElement::GrowElements(WeatherElementType type, float progressPercent, bool firstStart) {
    for (WeatherElement& element : weatherElements) {
        if (element.weatherType != type) continue;
        Halt(element, progressPercent, firstStart);
        element.spriteRenderer->SetEnabled(true);
        element.tween = TweenValue(*element.spriteRenderer, &SpriteRenderer::GetSize, &SpriteRenderer::SetSize,
                                   element.maxSpriteRendererSize, CalculateRemainingTime(progressPercent, true))
                            .SetDelay(World::Get().random.Between(element.randomDelay.x, element.randomDelay.y));
    }
}

void WeatherRoomInAirElement::ShrinkElements(WeatherElementType type, float progressPercent, bool firstStart) {
    for (WeatherElement& element : weatherElements) {
        if (element.weatherType != type) continue;
        Halt(element, progressPercent, firstStart);
        SpriteRenderer* renderer = element.spriteRenderer.Get();
        element.tween = TweenValue(*renderer, &SpriteRenderer::GetSize, &SpriteRenderer::SetSize,
                                   element.minSpriteRendererSize, CalculateRemainingTime(progressPercent, false))
                            .OnComplete(renderer, [renderer] { renderer->SetEnabled(false); });
    }
}

}  // namespace Framework::Custom
