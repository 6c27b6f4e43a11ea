#pragma once

#include "ambience/WeatherRoomElementBase.h"
#include "engine/particles/ParticleSystem.h"

namespace Framework::Custom {

/// Particles that come with the weather: drops from a roof.
class WeatherRoomParticleElement : public WeatherRoomElementBase {
public:
    struct RECORD WeatherElement {
        Ref<ParticleSystem> particleSystem;
        WeatherElementType weatherType = WeatherElementType::Snow;
    };
    std::vector<WeatherElement> weatherElements;

    void GrowElements(WeatherElementType type, float, bool) override {
        for (const WeatherElement& element : weatherElements)
            if (element.weatherType == type) element.particleSystem->Play();
    }
    void ShrinkElements(WeatherElementType type, float, bool) override {
        for (const WeatherElement& element : weatherElements)
            if (element.weatherType == type) element.particleSystem->Stop();
    }
};

}  // namespace Framework::Custom
