#include "lighting/EnvironmentManager.h"

#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

void EnvironmentManager::HandleStart(ManagerRunner& runner) {
    ManagerBase::HandleStart(runner);
    if (enableWeather) {
        weatherController.Init(*this);
        _weatherEffectParent = &GameObject::Create("WeatherEffectParent").GetTransform();
    }
    // Before the light controller, which relights the room for the time of day that is set here.
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnLoadingScreenHide.Add(this, &EnvironmentManager::LoadingScreenHidden);
        _roomManager->OnRoomLoaded.Add(this, &EnvironmentManager::RoomLoaded);
    }
    runner.FillManager(_saveManager);
    flatLightManager.Init(runner);
    flatLightManager.SetEnabled(enableFlatLight);
}

void EnvironmentManager::HandleReloadGame() {
    onDaytimeChanging.Clear();
    OnWeatherChanged.Clear();
    for (Event<>* event : {&onRainStart, &onRainStop, &onSnowStart, &onSnowStop}) event->Clear();
}

void EnvironmentManager::SwapDayTime() {
    flatLightManager.isDaytime = !flatLightManager.isDaytime;
    SetDayTime(flatLightManager.isDaytime);
}

void EnvironmentManager::SetDayTime(bool dayTime) {
    if (!enableFlatLight) return;
    flatLightManager.SetAmbient(dayTime ? 0 : 1);
    onDaytimeChanging(flatLightManager.isDaytime);
    if (_saveManager->commonJson.IsDayTime == dayTime) return;
    _saveManager->commonJson.IsDayTime = dayTime;
    _saveManager->SaveCommon();
}

void EnvironmentManager::SetActiveFlatLight(bool active) {
    enableFlatLight = active;
    flatLightManager.SetEnabled(active);
}

EnvironmentManager::WeatherState EnvironmentManager::GetWeatherState() const {
    return _saveManager ? static_cast<WeatherState>(_saveManager->commonJson.weatherStateIndex) : WeatherState::sunny;
}

void EnvironmentManager::StartNextWeather() {
    // A number that this app doesn't know may come from a newer one: it is kept until somebody changes the weather.
    const WeatherState state = GetWeatherState();
    ChangeWeather(state == WeatherState::sunny  ? WeatherState::rain
                  : state == WeatherState::rain ? WeatherState::snow
                                                : WeatherState::sunny);
}

void EnvironmentManager::ChangeWeather(WeatherState state, bool onRoomLoad) {
    const auto index = static_cast<int32_t>(state);
    if (_saveManager->commonJson.weatherStateIndex != index) {
        _saveManager->commonJson.weatherStateIndex = index;
        _saveManager->SaveCommon();
    }
    weatherController.ControlWeatherEffects(state);
    OnWeatherChanged(state, onRoomLoad);
}

void EnvironmentManager::LoadingScreenHidden() {
    flatLightManager.isDaytime = _saveManager->commonJson.IsDayTime;
    if (enableFlatLight) flatLightManager.SetAmbient(flatLightManager.isDaytime ? 0 : 1);
    if (enableWeather) weatherController.ChangeLight(GetWeatherState());
    flatLightManager.ArriveAtOnce();
}

void EnvironmentManager::RoomLoaded(Room* room) {
    flatLightManager.isDaytime = _saveManager->commonJson.IsDayTime;
    SetDayTime(flatLightManager.isDaytime);
    if (!enableWeather) return;
    weatherController.SetUpWeatherForRoom(*room);
    ChangeWeather(GetWeatherState(), true);
    _weatherEffectParent->SetPosition({room->LeftLimit, room->UpperLimit, 0});
}

}  // namespace Framework::Core::Managers
