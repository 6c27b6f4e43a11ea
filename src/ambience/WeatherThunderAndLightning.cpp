#include "ambience/WeatherThunderAndLightning.h"

#include "engine/core/World.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

void WeatherThunderAndLightning::OnCreate() {
    ShowLightning(false);
    if (auto* environment = FindManager<EnvironmentManager>())
        environment->OnWeatherChanged.Add(this, &WeatherThunderAndLightning::WeatherChanged);
    else
        Debug::LogWarning("No Environment manager found!", this);
}

void WeatherThunderAndLightning::WeatherChanged(WeatherState state, bool) {
    if (state == WeatherState::rain)
        StartLightning();
    else
        StopLightning();
}

void WeatherThunderAndLightning::StartLightning() {
    if (_storm.IsRunning()) return;
    SetRandomThundersInterval();
    _storm = StartRoutine(Storm());
}

void WeatherThunderAndLightning::SetRandomThundersInterval() {
    const bool isNear = World::Get().random.Integer(0, 2) == 0;
    _pause = isNear ? randomTimeUntilThunderHeavy : randomTimeUntilThunderLight;
}

void WeatherThunderAndLightning::StopLightning() {
    StopRoutine(_storm);
    ShowLightning(false);
}

void WeatherThunderAndLightning::ShowLightning(bool shown) {
    for (const auto& sprite : Live(lightningSprites)) sprite->SetEnabled(shown);
}

Routine WeatherThunderAndLightning::Storm() {
    while (true) {
        co_await RealSeconds{World::Get().random.Between(_pause.x, _pause.y)};
        const int clip = World::Get().random.Integer(0, static_cast<int>(thunderSounds.size()));
        for (int flash = 0; flash <= clip; ++flash) {
            ShowLightning(true);
            co_await RealSeconds{timeOfLightning};
            ShowLightning(false);
            co_await RealSeconds{timeOfLightning};
        }
        co_await RealSeconds{delayForThunder};
        if (!thunderSounds.empty()) PlayEverywhere(thunderSounds[clip]);
    }
}

}  // namespace Framework::Custom
