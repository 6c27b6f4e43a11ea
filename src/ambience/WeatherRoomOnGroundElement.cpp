#include "ambience/WeatherRoomOnGroundElement.h"

#include "engine/core/World.h"
#include "engine/math/Numbers.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

Color WeatherRoomOnGroundElement::WeatherElement::GetHighestColor() const {
    return Blend(highestColorMin, highestColorMax, World::Get().random.Share());
}

void WeatherRoomOnGroundElement::OnCreate() {
    // Who lights them may have seen them before: the colour counts by day, or puddles would stand there in sunshine.
    for (const WeatherElement& element : weatherElements) SetDayColor(*element.spriteRenderer, element.lowestColor);
}

void WeatherRoomOnGroundElement::Fade(WeatherElementType type, float progress, bool firstStart, bool isGrowing) {
    Random& random = World::Get().random;
    for (const WeatherElement& element : weatherElements) {
        if (element.weatherType != type) continue;
        SpriteRenderer* renderer = element.spriteRenderer.Get();
        flatLightReceiver->StopFadeOriginalColorCoroutine(renderer);
        if (firstStart) SetDayColor(*renderer, Lerp(element.lowestColor, element.GetHighestColor(), progress));
        const Vector2 pace = element.randomFadeTimeMultiplier, delay = element.randomDelay;
        flatLightReceiver->CallFadeOriginalColor(
            renderer, isGrowing ? element.GetHighestColor() : element.lowestColor,
            CalculateRemainingTime(progress, isGrowing) * random.Between(pace.x, pace.y), {},
            isGrowing ? random.Between(delay.x, delay.y) : 0);
    }
}

}  // namespace Framework::Custom
