#include "lighting/FlatLightController.h"

#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"
#include "framework/extensions/SceneExtensions.h"
#include "lighting/AmbientRecords.h"
#include "lighting/EnvironmentManager.h"
#include "lighting/FlatLightAmbient.h"
#include "lighting/FlatLightEngine.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::FlatLight {
namespace {

constexpr float kWeatherFade = 0.5f;  // seconds

Color FadeGradients(const Gradient& clear, const Gradient* weather, float share, float time) {
    const Color color = clear.Evaluate(time);
    return weather && share > 0 ? Blend(color, weather->Evaluate(time), share) : color;
}

}  // namespace

void FlatLightController::Init(ManagerRunner& runner) {
    if (!data) {
        Debug::LogError("No FlatLightManagerData was give to the FlatLightManager!");
        _enabled = false;
        return;
    }
    auto* environment = runner.GetManager<EnvironmentManager>();
    if (runner.FillManager(_roomManager)) {
        _roomManager->OnBeforeRoomLoaded.Add(environment, [this](Room*) { RoomBeforeLoad(); });
        _roomManager->OnRoomLoaded.Add(environment, [this](Room* room) { RoomLoaded(*room); });
        _roomManager->OnRoomBeforeSave.Add(environment, [this](Room* room) { RoomBeforeSave(*room); });
    }
    runner.GetGameObject().AddComponent<FlatLightEngine>().manager = this;
}

void FlatLightController::SetEnabled(bool enabled) {
    const bool wasEnabled = std::exchange(_enabled, enabled && data);
    if (!_enabled || wasEnabled) return;
    for (FlatLightPrimitive* primitive : FindComponentsIterator<FlatLightPrimitive>(Include::ActiveOnly))
        if (primitive->IsActiveAndEnabled() && !primitive->IsRegistered()) primitive->OnEnable();
    _mustRelight = true;
}

void FlatLightController::SetAmbient(float percent) { _percent = percent; }

void FlatLightController::SetWeather(WeatherState state, const Gradient& outside, const Gradient& overrideOutside) {
    const bool isRain = state == WeatherState::rain, isSnow = state == WeatherState::snow;
    _weatherTarget = Vector3(!isRain && !isSnow, isRain, isSnow);
    _weatherOutside = &outside;
    _weatherOverrideOutside = &overrideOutside;
}

void FlatLightController::ArriveAtOnce() {
    _currentPercent = _percent;
    _weather = _weatherTarget;
    _mustRelight = true;
}

Color FlatLightController::GetGlobalLight(bool direct, bool overriden) const {
    if (!data) return Color::white;
    if (!direct) return (overriden ? data->overrideInside : data->inside).Evaluate(GetRealAmbientAmount());
    return overriden ? FadeGradients(data->overrideOutside, _weatherOverrideOutside, 1 - _weather.x, _currentPercent)
                     : FadeGradients(data->outside, _weatherOutside, 1 - _weather.x, _currentPercent);
}

Color FlatLightController::GetLight(EnvironmentType ambientOverride) const {
    if (ambientOverride != EnvironmentType::None)
        return GetGlobalLight(ambientOverride == EnvironmentType::Outdoors, true);
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room || room->environmentType == EnvironmentType::None) return Color::white;
    return GetGlobalLight(room->environmentType == EnvironmentType::Outdoors, false);
}

bool FlatLightController::IsOutsideLight() const {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    return room && room->environmentType == EnvironmentType::Outdoors;
}

float FlatLightController::GetRealAmbientAmount(float startValue) const {
    float value = startValue;
    if (allowDarkening)
        for (const FlatLightAmbient* ambient : ambients) value -= std::min(ambient->amount, 0.f);
    value = Clamp01(value);
    if (allowLightening)
        for (const FlatLightAmbient* ambient : ambients) value -= std::max(ambient->amount, 0.f);
    return Clamp01(value);
}

FlatLightBase* FlatLightController::FindReceiverOfRenderer(const Component& renderer) const {
    for (FlatLightBase* receiver : receivers)
        if (receiver->RendererIndexInMyList(&renderer) >= 0) return receiver;
    return nullptr;
}

void FlatLightController::RoomBeforeLoad() {
    // Who stays from room to room must not remember the lamps of the last one.
    for (FlatLightBase* receiver : receivers) receiver->ClearSources();
    receivers.Clear();
    sources.Clear();
    ambients.Clear();
}

void FlatLightController::RoomLoaded(Room& room) {
    // Also those that are switched off: they are ready when somebody opens the cupboard.
    const auto init = [this](FlatLightPrimitive& primitive) { primitive.Init(this); };
    DoForeachOfType<FlatLightPrimitive>(room.GetSaveScene(), init);
    DoForeachOfType<FlatLightPrimitive>(room.StaticHierarchy.Find(), init);
    _mustRelight = true;
}

void FlatLightController::RoomBeforeSave(const Room& room) {
    if (auto* saves = FindManager<SaveManager>())
        AmbientRecords(*saves).SetJsonRoomAmbient({room.GetName(), GetRealAmbientAmount()});
}

void FlatLightController::Advance(float seconds) {
    if (_currentPercent == _percent && _weather == _weatherTarget) return;
    _currentPercent = MoveToward(_currentPercent, _percent, seconds);
    const float step = seconds / kWeatherFade;
    _weather = {MoveToward(_weather.x, _weatherTarget.x, step), MoveToward(_weather.y, _weatherTarget.y, step),
                MoveToward(_weather.z, _weatherTarget.z, step)};
    _mustRelight = true;
}

void FlatLightController::Relight() {
    if (!_enabled || !(_mustRelight || _hasMovement)) return;
    if (std::exchange(_hasMovement, false)) {
        for (FlatLightSource* source : sources)
            if (source->TakeMoved())
                for (FlatLightBase* receiver : receivers) receiver->UpdateSource(*source);
        for (FlatLightBase* receiver : receivers)
            if (receiver->TakeMoved()) receiver->UpdateSources();
    }
    const bool mustRelightAll = std::exchange(_mustRelight, false);
    const Color room = GetLight(EnvironmentType::None);
    const Color inside = GetGlobalLight(false, true), outside = GetGlobalLight(true, true);
    for (size_t i = 0; i < receivers.GetCount(); ++i) {  // handlers may switch some off
        FlatLightBase& receiver = *receivers.begin()[i];
        if (!mustRelightAll && !receiver.HasNewSources()) continue;
        receiver.OnLightChange(receiver.ambientOverride == EnvironmentType::Indoors    ? inside
                               : receiver.ambientOverride == EnvironmentType::Outdoors ? outside
                                                                                       : room);
    }
}

}  // namespace Framework::Core::FlatLight
