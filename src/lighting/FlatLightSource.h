#pragma once

#include "engine/math/AnimationCurve.h"
#include "lighting/FlatLightPrimitive.h"

namespace Framework::Core::FlatLight {

class FlatLightBase;

/// A lamp: adds its colour to everything in its reach.
class FlatLightSource : public FlatLightPrimitive {
public:
    enum class LightType { PointLight = 0, SpotLight = 1, RectangleArea = 2 };
    /// How quickly an area's light fades at its edge; None ends it there.
    enum class AreaFadeType { Simple = 0, Squared = 1, Cubed = 2, None = 3 };

    /// Opacity is added too: lamps mostly have an opacity of 0, or they make shadows and glass solid.
    Color color = Color::white;
    float intensity = 1;
    float radius = 3;
    /// What is nearer gets nothing.
    float bias = 0;
    /// In full light, around the lamp, without the soft edge that `fadeArea` adds in all. In `biasArea` it is dark.
    Vector2 area{1, 1}, biasArea, fadeArea{1, 1};
    /// Widens the soft edge at the right and the top, and narrows it on the other sides.
    Vector2 fadeOffset;
    /// The light from the lamp to the end of its reach. Without keys the town's own.
    AnimationCurve falloff;
    LightType type = LightType::PointLight;
    AreaFadeType fadeType = AreaFadeType::Simple;
    /// Of a spot light, in degrees from its right, counter-clockwise. They may run across 0.
    Vector2 angles;

    /// Street lamps go on with the dark, and shine a little in rain and snow.
    bool onlyAtNight = false;

    /// Its colour, as bright as it is at the moment.
    Color GetShine() const;
    WIRED void Toggle() { SetEnabled(!IsEnabled()); }
    /// How much of its light reaches the point; none where it is out of reach.
    std::optional<float> GetWeight(Vector2 point) const;

    void Init(FlatLightController* controller) override;

protected:
    void Register(FlatLightController& controller) override;
    void Unregister(FlatLightController& controller) override;

private:
    /// From 0 at the lamp to 1 at the end of the soft edge.
    std::optional<float> MeasureArea(Vector2 point) const;
    bool IsBetweenAngles(Vector2 point) const;
    Vector2 GetMirror() const;
};

}  // namespace Framework::Core::FlatLight
