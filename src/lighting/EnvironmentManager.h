#pragma once

#include "framework/managers/ManagerBase.h"
#include "framework/managers/ManagerRunner.h"
#include "lighting/FlatLightController.h"
#include "lighting/WeatherController.h"

namespace Framework::Core::Managers {

/// Day or night, and the weather: the same in all rooms and in every app of the group, also after a restart.
class EnvironmentManager : public ManagerBase {
public:
    using WeatherState = FlatLight::WeatherState;

    /// Tells whether it is day now.
    Event<bool> onDaytimeChanging;
    /// The weather, and whether the room has just been entered with it.
    Event<WeatherState, bool> OnWeatherChanged;
    Event<> onRainStart, onRainStop, onSnowStart, onSnowStop;

    FlatLight::FlatLightController flatLightManager;
    FlatLight::WeatherController weatherController;
    bool enableFlatLight = true;
    bool enableWeather = false;

    bool IsDaytime() const { return flatLightManager.isDaytime; }
    /// As all apps of the group have left it.
    WeatherState GetWeatherState() const;
    /// Everything that falls from the sky hangs below it.
    Transform* GetWeatherEffectParent() const { return _weatherEffectParent.Get(); }

    WIRED void SwapDayTime();
    /// Sun, rain, snow, and sun again.
    WIRED void StartNextWeather();
    WIRED void ChangeWeather(WeatherState state) { ChangeWeather(state, false); }
    void ChangeWeather(WeatherState state, bool onRoomLoad);
    /// Lights the town for day or night, and keeps it. Nothing where lighting is switched off.
    void SetDayTime(bool dayTime);
    void SetActiveFlatLight(bool active);

    int32_t GetOrder() const override { return ManagerOrder::ENVIRONMENT_MANAGER; }
    void HandleStart(ManagerRunner& runner) override;
    void HandleReloadGame() override;

private:
    /// The room is about to be seen: it shows the time of day and the weather from its first moment.
    void LoadingScreenHidden();
    void RoomLoaded(Room* room);

    Ref<RoomManager> _roomManager;
    Ref<SaveManager> _saveManager;
    Ref<Transform> _weatherEffectParent;
};

}  // namespace Framework::Core::Managers
