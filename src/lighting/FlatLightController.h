#pragma once

#include "engine/core/DataAsset.h"
#include "engine/math/AnimationCurve.h"
#include "engine/math/Gradient.h"
#include "framework/managers/ManagerRunner.h"
#include "lighting/FlatLightBase.h"
#include "lighting/FlatLightEngine.h"
#include "lighting/FlatLightSource.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Core::FlatLight {

class FlatLightEngine;
class FlatLightAmbient;

/// The numbers are stored.
enum class WeatherState { sunny = 0, rain = 1, snow = 2 };

/// The colours of the town's light, each from full day at 0 to full night at 1.
class FlatLightManagerData : public DataAsset {
public:
    Gradient outside, inside;
    /// For those who ask for the light of outside or inside, wherever they are.
    Gradient overrideOutside, overrideInside;
    /// Of lamps that have no curve of their own.
    AnimationCurve defaultFalloff = AnimationCurve::Linear(0, 1, 1, 0);
};

/// Tints everything in a room by the time of day and by the lamps around it. Day turns into night within a second. Only
/// what has moved, or has new light, is coloured anew.
class RECORD FlatLightController {
public:
    /// How lamps measure distances: as they are, or squared.
    enum class OptiDistance { VectorDistance = 0, SquareRoot = 1 };

    OptiDistance optiDistance = OptiDistance::VectorDistance;
    Ref<FlatLightManagerData> data;
    /// Whether ambients in the room may make it darker and lighter.
    bool allowDarkening = true, allowLightening = true;

    UNSAVED bool isDaytime = true;

    /// Follows the rooms from now on. Without data it is an error, and nothing is lit.
    void Init(ManagerRunner& runner);
    bool IsEnabled() const { return _enabled; }
    /// Without it everything keeps the colours that it has. What came meanwhile is lit as soon as it is back.
    void SetEnabled(bool enabled);

    /// 0 is day, 1 is night. The light follows within a second.
    void SetAmbient(float percent);
    float GetPercent() const { return _percent; }
    /// Where the light is on its way.
    float GetCurrentPercent() const { return _currentPercent; }
    /// How much there is of sun, rain and snow: 1 in all, also while one turns into another.
    Vector3 GetWeather() const { return _weather; }
    /// The share for somebody who has one for each weather by day, and others at night.
    float GetShare(Vector3 day, Vector3 night) const { return Dot(day + (night - day) * _currentPercent, _weather); }
    /// Ends the way to another time of day or weather: nobody has seen its beginning.
    void ArriveAtOnce();
    /// Lights everything anew at the end of this frame.
    void RefreshLighting() { _mustRelight = true; }
    /// The same for one that is registered.
    void NoteMovement() { _hasMovement = true; }
    /// Colours what has new light. Nothing where nothing has changed.
    void Relight();

    /// The colours take the place of a clear sky's in rain and snow. They fade into each other.
    void SetWeather(WeatherState state, const Gradient& outside, const Gradient& overrideOutside);

    /// The light of the room, or that of outside or inside where somebody asks for it.
    Color GetLight(EnvironmentType ambientOverride) const;
    Color GetGlobalLight(bool direct, bool overriden) const;
    bool IsOutsideLight() const;
    /// The share of night in a room, with all that makes it darker or lighter.
    float GetRealAmbientAmount(float startValue) const;
    float GetRealAmbientAmount() const { return GetRealAmbientAmount(_currentPercent); }

    /// Who lights the renderer, or none.
    FlatLightBase* FindReceiverOfRenderer(const Component& renderer) const;

    UNSAVED LightList<FlatLightBase> receivers;
    UNSAVED LightList<FlatLightSource> sources;
    UNSAVED LightList<FlatLightAmbient> ambients;

private:
    friend class FlatLightEngine;

    void RoomBeforeLoad();
    void RoomLoaded(Room& room);
    void RoomBeforeSave(const Room& room);
    /// Day and weather go on by this many seconds.
    void Advance(float seconds);

    Ref<RoomManager> _roomManager;
    bool _enabled = false;
    bool _mustRelight = false;
    bool _hasMovement = false;
    float _percent = 0, _currentPercent = 0;
    const Gradient* _weatherOutside = nullptr;
    const Gradient* _weatherOverrideOutside = nullptr;
    Vector3 _weather{1, 0, 0}, _weatherTarget{1, 0, 0};
};

}  // namespace Framework::Core::FlatLight
