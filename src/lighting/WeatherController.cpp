/*
 * Covers a room with copies of rain and snow, side by side, and fades them with the weather.
 * SetUpWeatherForRoom lays out and empties the copies; ControlWeatherEffects then starts what fits
 * the weather, stops the rest and passes the light on. Init has to come first, as the environment
 * supplies the parent of the copies, the runner of the fades and the events.
 */
#include "lighting/WeatherController.h"

#include "engine/core/Copy.h"
#include "engine/math/Numbers.h"
#include "framework/core/Debug.h"
#include "lighting/EnvironmentManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Core::FlatLight {

namespace {
constexpr float kFadeTime = 0.5f;

/// Drops and flakes fall one unit a second.
float GetFallTime(const Room& room) {
    // Limits of 10 above and 4 below give 6 seconds; without a lower limit, 10 gives 12.
    if (room.WeatherLowerLimit > 0) return room.UpperLimit - room.WeatherLowerLimit;
    return room.UpperLimit * WeatherController::PARTICLE_SYSTEM_MAIN_MODULE_LIFE_TIME_MULTIPLIER;
}
}  // namespace

void WeatherController::Init(EnvironmentManager& environment) {
    _environment = &environment;
    if (!data) Debug::LogError("No WeatherControllerData was given to the WeatherController!");
}

void WeatherController::SetUpWeatherForRoom(const Room& room) {
    if (!data) return;
    SetUpWeatherEffectForRoom(*data->rain, _rain, room);
    SetUpWeatherEffectForRoom(*data->snow, _snow, room);
    // Indoors the copies are laid out as well, but a fade of no length then stops and clears them.
    if (room.environmentType != EnvironmentType::Indoors) return;
    Stop(_rain, true);
    Stop(_snow, true);
}

void WeatherController::SetUpWeatherEffectForRoom(GameObject& original, Effect& effect, const Room& room) {
    const float width = original.GetComponent<ParticleSystem>()->shape.scale.x;
    // Rounds up so that no strip stays dry: a room 25 wide takes 3 copies of 10. A shape without
    // width takes none, which also avoids dividing by 0.
    const int count = width > 0 ? TruncateToInt(std::ceil((room.RightLimit - room.LeftLimit) / width)) : 0;
    // Copies are added but not removed; a narrower room switches off the surplus below.
    while (static_cast<int>(effect.copies.size()) < count) {
        GameObject& copy =
            Copy(original, {}, original.GetTransform().GetLocalRotation(), _environment->GetWeatherEffectParent());
        copy.SetName(original.GetName() + std::to_string(effect.copies.size()));
        effect.copies.push_back(copy.GetComponent<EnvironmentParticles>());
    }
    for (int i = 0; i < static_cast<int>(effect.copies.size()); ++i) {
        EnvironmentParticles& copy = *effect.copies[i];
        copy.GetGameObject().SetActive(i < count);
        // Puts each copy in the middle of its strip: with a width of 10 they stand at 5, 15 and
        // 25.
        copy.GetTransform().SetLocalPosition({width * (i + 0.5f), 0, 0});
        copy.Stop();
        copy.Clear();
        copy.SetLifetime(GetFallTime(room));
    }
    // The copies are empty now, so the next fade has to begin from nothing.
    effect.strength = 0;
}

void WeatherController::ControlWeatherEffects(WeatherState state) {
    if (!data) return;
    const auto* rooms = FindManager<RoomManager>();
    const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    if (state != WeatherState::sunny && state != WeatherState::rain && state != WeatherState::snow) return;
    // Without an outdoor room the copies are left alone, yet the light below still changes.
    if (room && room->environmentType == EnvironmentType::Outdoors) {
        if (state != WeatherState::rain) Stop(_rain);
        if (state != WeatherState::snow) Stop(_snow);
        if (state == WeatherState::rain) Start(_rain);
        if (state == WeatherState::snow) Start(_snow);
    }
    ChangeLight(state);
}

void WeatherController::ChangeLight(WeatherState state) {
    if (data)
        _environment->flatLightManager.SetWeather(state, data->darkWeatherOutsideFlatLightGradient,
                                                  data->darkWeatherOverrideOutsideFlatLightGradient);
}

void WeatherController::Start(Effect& effect) {
    for (const auto& copy : effect.copies) copy->Play();
    StartFade(effect, 1, kFadeTime);
    (&effect == &_rain ? _environment->onRainStart : _environment->onSnowStart)();
}

void WeatherController::Stop(Effect& effect, bool hide) {
    StartFade(effect, 0, hide ? 0 : kFadeTime);
    (&effect == &_rain ? _environment->onRainStop : _environment->onSnowStop)();
}

void WeatherController::StartFade(Effect& effect, float target, float seconds) {
    // One fade at a time: an old one would end what has just begun.
    ManagerRunner* runner = _environment->GetManagerRunner();
    runner->StopRoutine(effect.fade);
    effect.fade = runner->StartRoutine(FadeWeather(effect, target, seconds));
}

// Holds the effect by reference from frame to frame, so the effect must outlive the fade.
Routine WeatherController::FadeWeather(Effect& effect, float target, float seconds) {
    // Begins at the present strength, so a fade that is cut short turns without a jump: stopped at
    // 0.4, rain fades from 0.4 to 0.
    const float start = effect.strength, began = Time::Now();
    while (true) {
        // No length counts as finished in the first pass and avoids dividing by 0. After 0.25 of
        // 0.5 seconds the share is 0.5.
        const float share = seconds > 0 ? Clamp01((Time::Now() - began) / seconds) : 1;
        effect.strength = Lerp(start, target, share);
        for (const auto& copy : effect.copies) copy->SetStrength(effect.strength);
        if (share == 1) break;
        co_await NextFrame{};
    }
    // Copies play on through the fade and are stopped only once it has reached 0; a fade that was
    // replaced doesn't get here.
    if (target == 0)
        for (const auto& copy : effect.copies) {
            copy->Stop();
            copy->Clear();
        }
}

}  // namespace Framework::Core::FlatLight
