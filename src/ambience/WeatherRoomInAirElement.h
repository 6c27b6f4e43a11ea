#pragma once

#include "ambience/WeatherRoomElementBase.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/tween/Tween.h"

namespace Framework::Custom {

/// Pictures that get larger: snow on a window sill, icicles.
class WeatherRoomInAirElement : public WeatherRoomElementBase {
public:
    struct RECORD WeatherElement {
        /// Drawn tiled or sliced, so that it has a size.
        Ref<SpriteRenderer> spriteRenderer;
        WeatherElementType weatherType = WeatherElementType::Snow;
        Vector2 minSpriteRendererSize, maxSpriteRendererSize{2, 2};
        /// Seconds before it grows, from the first to the second.
        Vector2 randomDelay;

        UNSAVED Tween tween;
    };
    std::vector<WeatherElement> weatherElements;

    void GrowElements(WeatherElementType type, float progressPercent, bool firstStart) override;
    void ShrinkElements(WeatherElementType type, float progressPercent, bool firstStart) override;
    void OnCreate() override;

private:
    /// Ends what the element is doing, and shows it as far as it has come.
    static void Halt(WeatherElement& element, float progress, bool firstStart);
};

}  // namespace Framework::Custom
