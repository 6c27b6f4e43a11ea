#include "ambience/WeatherRoomElementSaver.h"

#include "engine/core/World.h"
#include "engine/math/Numbers.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void WeatherRoomElementSaver::OnStart() {
    auto* environment = FindManager<EnvironmentManager>();
    if (!environment) return;
    environment->OnWeatherChanged.Add(this, &WeatherRoomElementSaver::HandleWeather);
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomBeforeSave.Add(this, &WeatherRoomElementSaver::CatchUp);
    // Elsewhere the weather has changed meanwhile: what was here has gone.
    if (savedWeatherState != environment->GetWeatherState()) ResetProgressPercent();
    ForEachElement([this](auto& element) { element.Setup(growAnimationDuration, shrinkAnimationDuration); });
    _caughtUp = Time::Now();
    HandleWeather(environment->GetWeatherState());
    _firstStart = false;
}

void WeatherRoomElementSaver::HandleWeather(WeatherState state) {
    CatchUp();
    const WeatherState last = std::exchange(savedWeatherState, state);
    if (last == state && !_firstStart) return;
    for (const bool isGrowing : {false, true}) {
        if ((state == WeatherState::rain) == isGrowing) Follow(Type::Rain, rainProgressPercent, isGrowing);
        if ((state == WeatherState::snow) == isGrowing) Follow(Type::Snow, snowProgressPercent, isGrowing);
    }
}

void WeatherRoomElementSaver::Follow(Type type, float& progress, bool isGrowing) {
    if (!isGrowing && progress == 0) return;
    ForEachElement([&](auto& element) {
        if (isGrowing)
            element.GrowElements(type, progress, _firstStart);
        else
            element.ShrinkElements(type, progress, _firstStart);
    });
}

void WeatherRoomElementSaver::CatchUp() {
    const float passed = Time::Now() - std::exchange(_caughtUp, Time::Now());
    const auto move = [&](float& progress, bool isGrowing) {
        progress = Clamp01(progress + (isGrowing ? passed / growAnimationDuration : -passed / shrinkAnimationDuration));
    };
    move(rainProgressPercent, savedWeatherState == WeatherState::rain);
    move(snowProgressPercent, savedWeatherState == WeatherState::snow);
}

template <class Act>
void WeatherRoomElementSaver::ForEachElement(const Act& act) {
    GameObject* parent = weatherElementsParent.GetGameObject();
    if (!parent) return;
    std::vector<WeatherRoomElementBase*> elements;
    parent->GetComponentsInChildren(elements);
    for (WeatherRoomElementBase* element : elements) act(*element);
}

}  // namespace Framework::Custom
