#include "ambience/Paralax.h"

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {

namespace {
constexpr float kDistance = 0.2f;  // from layer to layer, when the device is tilted as far as counts
constexpr float kFullTilt = 0.4f;  // in g
constexpr float kSpeed = 14, kTiltSpeed = 6;
}  // namespace

void Paralax::OnUpdate() {
    const float tilt = std::clamp(Input::Get().acceleration.x / kFullTilt, -1.f, 1.f);
    _acceleration = Lerp(_acceleration, tilt, Time::Delta() * kTiltSpeed);
    for (size_t i = 0; i < layers.size(); ++i) {
        Transform& layer = layers[i]->GetTransform();
        layer.SetLocalX(Lerp(layer.GetLocalPosition().x, i * kDistance * _acceleration, Time::Delta() * kSpeed));
    }
}

}  // namespace Framework::Custom
