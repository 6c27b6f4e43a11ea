#pragma once

#include "ambience/WeatherRoomElementBase.h"
#include "engine/content/Guid.h"
#include "lighting/EnvironmentManager.h"

namespace Framework::Custom {

/// Keeps how far rain and snow have come in a room, and drives everything there that grows with them. The room comes
/// back with the puddles that it was left with.
class WeatherRoomElementSaver : public Behaviour {
public:
    /// As of the last change of weather, or the last save.
    float rainProgressPercent = 0, snowProgressPercent = 0;
    /// All `WeatherRoomElementBase` below this object follow.
    GuidReference weatherElementsParent;
    /// Seconds.
    float growAnimationDuration = 20, shrinkAnimationDuration = 5;
    WeatherState savedWeatherState = WeatherState::sunny;

    void HandleWeather(WeatherState state);
    void ResetProgressPercent() { rainProgressPercent = snowProgressPercent = 0; }

    void OnStart() override;

private:
    using Type = WeatherRoomElementBase::WeatherElementType;

    void Follow(Type type, float& progress, bool isGrowing);
    /// Brings the shares up to this moment.
    void CatchUp();
    template <class Act>
    void ForEachElement(const Act& act);

    float _caughtUp = 0;  // when
    bool _firstStart = true;
};

}  // namespace Framework::Custom
