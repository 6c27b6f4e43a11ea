#pragma once

#include "ambience/WeatherRoomElementBase.h"
#include "lighting/FlatLightReceiver.h"

namespace Framework::Custom {

/// Pictures that fade in: puddles, a cover of snow.
class WeatherRoomOnGroundElement : public WeatherRoomElementBase {
public:
    struct RECORD WeatherElement {
        Ref<SpriteRenderer> spriteRenderer;
        WeatherElementType weatherType = WeatherElementType::Snow;
        Color lowestColor{1, 1, 1, 0};
        /// When all is there, each time somewhere between these two.
        Color highestColorMin{1, 1, 1, 0.9f}, highestColorMax{1, 1, 1, 1};
        /// Some are faster than others, and some begin later. From the first to the second.
        Vector2 randomFadeTimeMultiplier{1, 1.2f}, randomDelay{0, 5};

        Color GetHighestColor() const;
    };
    std::vector<WeatherElement> weatherElements;
    /// Who lights them.
    Ref<FlatLightReceiver> flatLightReceiver;

    void GrowElements(WeatherElementType type, float progressPercent, bool firstStart) override {
        Fade(type, progressPercent, firstStart, true);
    }
    void ShrinkElements(WeatherElementType type, float progressPercent, bool firstStart) override {
        Fade(type, progressPercent, firstStart, false);
    }
    void OnCreate() override;

private:
    void Fade(WeatherElementType type, float progress, bool firstStart, bool isGrowing);
};

}  // namespace Framework::Custom
