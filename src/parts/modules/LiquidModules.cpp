#include "parts/modules/LiquidModules.h"

#include <numbers>

#include "engine/math/Numbers.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

constexpr float kTilt = 5;  // degrees out of the picture
constexpr float kSameAngle = 0.01f;
constexpr float kSameDepth = 4e-6f;

// A sprite that the camera cuts off -----------------------------------------------------------------------------------

void ModuleLiquidLevels::Init() {
    _camera = Camera::GetMain();
    _renderers.clear();
    if (target)
        for (SpriteRenderer* renderer :
             target->GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
            _renderers.push_back(renderer);
    _inited = true;
}

Vector3 ModuleLiquidLevels::CalculateRotation(float orientation, float angle) {
    constexpr float pi = std::numbers::pi_v<float>;
    return {kTilt * std::cos(pi * orientation + pi), kTilt * std::sin(pi * orientation - pi), angle};
}

Vector3 ModuleLiquidLevels::CalculatePosition(Vector3 position, float percent) const {
    const float plane = _camera ? _camera->GetTransform().GetPosition().z + _camera->nearClipPlane : 0;
    return {position.x, position.y, Clamp01(percent) * height - height / 2 + plane};
}

void ModuleLiquidLevels::Update(float angle) {
    if (!target) return;
    if (!_inited) Init();
    const Vector3 angles = CalculateRotation(orientation, angle), place = target->GetPosition();
    const Vector3 newPlace = CalculatePosition(place, amount), oldAngles = target->GetEulerAngles();
    // At rest it is left alone, or its place would creep away by rounding.
    const auto isSame = [](float a, float b) { return std::abs(DeltaAngle(a, b)) < kSameAngle; };
    if (std::abs(newPlace.z - place.z) < kSameDepth && isSame(oldAngles.x, angles.x) && isSame(oldAngles.y, angles.y) &&
        isSame(oldAngles.z, angles.z))
        return;
    target->SetEulerAngles(angles);
    target->SetPosition(newPlace);
}

void ModuleLiquidLevels::Tint(Color color) {
    if (!target) return;
    if (!_inited) Init();
    for (const auto& renderer : Live(_renderers)) FlatLight::SetDayColor(*renderer, color);
}

// A sprite that grows -------------------------------------------------------------------------------------------------

void ModuleLiquidTransform::Init() {
    if (!target) return;
    _renderers.clear();
    _alphas.clear();
    for (SpriteRenderer* renderer : target->GetGameObject().GetComponentsInChildren<SpriteRenderer>()) {
        _renderers.push_back(renderer);
        _alphas.push_back(FlatLight::GetDayColor(*renderer).a);
    }
    _inited = true;
}

void ModuleLiquidTransform::Update() {
    if (!target) return;
    if (!_inited) Init();
    const float opacity = alpha.Evaluate(amount), size = scale.Evaluate(amount);
    for (size_t i = 0; i < _renderers.size(); ++i)
        if (_renderers[i]) FlatLight::SetDayAlpha(*_renderers[i], _alphas[i] * opacity);
    target->SetLocalScale({size, size, 0});
    target->SetLocalPosition(Lerp(minPosition, maxPosition, amount));
}

void ModuleLiquidTransform::Tint(Color color) {
    if (!target) return;
    if (!_inited) Init();
    const float opacity = alpha.Evaluate(amount) * color.a;
    for (size_t i = 0; i < _renderers.size(); ++i)
        if (_renderers[i]) FlatLight::SetDayColor(*_renderers[i], color.WithAlpha(_alphas[i] * opacity));
}

}  // namespace Framework::Custom
