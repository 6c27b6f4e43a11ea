/*
 * Works out how much of a lamp's light reaches a point. GetWeight measures the distance in the way
 * of the lamp's type, reads the falloff curve there and multiplies by the intensity; no result
 * means out of reach. Registering and unregistering tell the controller's receivers about the
 * lamp.
 */
#include "lighting/FlatLightSource.h"

#include "engine/math/Numbers.h"
#include "lighting/FlatLightController.h"

namespace Framework::Core::FlatLight {

void FlatLightSource::Init(FlatLightController* controller) {
    FlatLightPrimitive::Init(controller);
    // Only an empty curve is filled, so a lamp's own falloff is kept.
    if (falloff.IsEmpty() && GetManager() && GetManager()->data) falloff.keys = GetManager()->data->defaultFalloff.keys;
}

void FlatLightSource::Register(FlatLightController& controller) {
    controller.sources.Add(*this);
    for (FlatLightBase* receiver : controller.receivers) receiver->UpdateSource(*this);
    controller.NoteMovement();
}

void FlatLightSource::Unregister(FlatLightController& controller) {
    controller.sources.Remove(*this);
    for (FlatLightBase* receiver : controller.receivers) receiver->RemoveSource(*this);
    controller.NoteMovement();
}

std::optional<float> FlatLightSource::GetWeight(Vector2 point) const {
    // When squared, distance and reach both are, which saves the root but reads the curve
    // elsewhere: at 2 of a radius of 4 it is read at 4 / 16 = 0.25, not at 0.5.
    const bool isSquared = GetManager() && GetManager()->optiDistance == FlatLightController::OptiDistance::SquareRoot;
    float distance = 0, reach = 1;
    if (type == LightType::RectangleArea) {
        const auto measured = MeasureArea(point);
        if (!measured) return {};
        distance = *measured;
    } else {
        const Vector2 way = Vector2(GetTransform().GetPosition()) - point;
        distance = isSquared ? way.x * way.x + way.y * way.y : way.Length();
        reach = isSquared ? radius * radius : radius;
        if (distance > reach || distance < bias) return {};
        if (type == LightType::SpotLight && !IsBetweenAngles(point)) return {};
    }
    if (fadeType == AreaFadeType::Squared) distance *= distance;
    if (fadeType == AreaFadeType::Cubed) distance *= distance * distance;
    return falloff.Evaluate(distance / reach) * intensity;
}

Color FlatLightSource::GetShine() const {
    constexpr float kShareInRain = 1 / 3.f;
    // By day a street lamp gives nothing in sunny weather and a third in rain or snow; by night it
    // gives all.
    return onlyAtNight ? color * GetManager()->GetShare({0, kShareInRain, kShareInRain}, {1, 1, 1}) : color;
}

Vector2 FlatLightSource::GetMirror() const {
    const Vector3 scale = GetTransform().GetWorldScale();
    // Only the sign of the scale counts: a flipped lamp shines flipped, but a larger one reaches
    // no further.
    return {scale.x < 0 ? -1.f : 1.f, scale.y < 0 ? -1.f : 1.f};
}

std::optional<float> FlatLightSource::MeasureArea(Vector2 point) const {
    const Vector2 mirror = GetMirror();
    Vector2 way = point - Vector2(GetTransform().GetPosition());
    way = {way.x * mirror.x, way.y * mirror.y};
    // Both sizes must be above 0 for a dark middle. One of 2 by 2 darkens points less than 1 from
    // the centre on both axes.
    if (biasArea.x > 0 && biasArea.y > 0 && std::abs(way.x) < biasArea.x / 2 && std::abs(way.y) < biasArea.y / 2)
        return {};

    // How much light is left along one axis; nothing beyond the soft edge.
    const auto measure = [&](float way, float size, float fade, float offset) -> std::optional<float> {
        const float beyond = std::abs(way) - size / 2;
        // A fade of 1 with an offset of 0.2 makes the edge 0.7 wide on the positive side and 0.3
        // on the other.
        const float edge = fadeType == AreaFadeType::None ? 0 : fade / 2 + (way > 0 ? offset : -offset);
        if (beyond > std::max(edge, 0.f)) return {};
        // A point 0.35 beyond the full area, with an edge of 0.7, keeps half the light.
        return beyond <= 0 || edge <= 0 ? 1 : 1 - Clamp01(beyond / edge);
    };
    const auto x = measure(way.x, area.x, fadeArea.x, fadeOffset.x);
    const auto y = measure(way.y, area.y, fadeArea.y, fadeOffset.y);
    if (!x || !y) return {};
    // Turns light back into distance: 0.5 on both axes leaves 0.25, so the distance is 0.75.
    return 1 - (*x > 0 && *y > 0 ? *x * *y : std::max(*x, *y));
}

bool FlatLightSource::IsBetweenAngles(Vector2 point) const {
    const Vector2 mirror = GetMirror();
    const Vector2 way = point - Vector2(GetTransform().GetPosition());
    float angle = DirectionAngle({way.x * mirror.x, way.y * mirror.y});
    if (angle < 0) angle += 360;
    const auto isBetween = [&](float a) { return a > angles.x && a < angles.y; };
    // The second test lets the range run across 0: between -30 and 30, a direction of 350 fits as
    // -10.
    return isBetween(angle) || isBetween(angle - 360);
}

}  // namespace Framework::Core::FlatLight
