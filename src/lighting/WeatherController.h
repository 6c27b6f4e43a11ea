#pragma once

#include "engine/core/DataAsset.h"
#include "lighting/EnvironmentParticles.h"
#include "lighting/FlatLightController.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class EnvironmentManager;
}

namespace Framework::Core::FlatLight {

/// What falls from the sky, and the light below it.
class WeatherControllerData : public DataAsset {
public:
    Gradient darkWeatherOutsideFlatLightGradient, darkWeatherOverrideOutsideFlatLightGradient;
    /// Templates with `EnvironmentParticles`. As wide as the shape of their particle system; they hang side by side.
    Ref<GameObject> rain, snow;
};

/// Lets it rain and snow in rooms under the open sky. The copies of rain and snow are kept from room to room.
class RECORD WeatherController {
public:
    /// Seconds that a drop falls, for each unit of the room's height.
    static constexpr float PARTICLE_SYSTEM_MAIN_MODULE_LIFE_TIME_MULTIPLIER = 1.2f;

    Ref<WeatherControllerData> data;

    /// Without data it is an error, and it never rains.
    void Init(EnvironmentManager& environment);
    void SetUpWeatherForRoom(const Room& room);
    void ControlWeatherEffects(WeatherState state);
    /// The light alone: grey under clouds.
    void ChangeLight(WeatherState state);

private:
    /// Rain or snow, all over the room.
    struct Effect {
        std::vector<Ref<EnvironmentParticles>> copies;
        RoutineHandle fade;
        float strength = 0;
    };

    void SetUpWeatherEffectForRoom(GameObject& original, Effect& effect, const Room& room);
    void Start(Effect& effect);
    void Stop(Effect& effect, bool hide = false);
    void StartFade(Effect& effect, float target, float seconds);
    static Routine FadeWeather(Effect& effect, float target, float seconds);

    Ref<EnvironmentManager> _environment;
    Effect _rain, _snow;
};

}  // namespace Framework::Core::FlatLight
