#include "minigames/CarBot.h"

#include "engine/tween/TransformTweens.h"
#include "lighting/FlatLightStatic.h"
#include "minigames/CarController.h"

namespace Framework::Custom {

void CarBot::OnStart() {
    _carFlatLightReceiver = GetComponent<FlatLightReceiver>();
    SetRandomCarColor();
}

void CarBot::SetRandomCarColor() {
    auto* look = _carFlatLightReceiver ? _carFlatLightReceiver->GetComponentInChildren<SpriteRenderer>() : nullptr;
    Random& random = World::Get().random;
    if (look) SetDayColor(*look, ToColor(HueSaturationValue{random.Between(0, 1), 1, random.Between(0.5f, 1)}));
}

void CarBot::StartCar() {
    const float end = GetTransform().GetLocalPosition().y - distanceToDriveOnY;
    TweenLocalY(GetTransform(), end, duration).SetEase(Ease::Linear).OnComplete(this, &CarBot::ResetCar);
    _isUsed = true;
}

void CarBot::ResetCar() {
    _isUsed = false;
    SetTouchable(true);
    KillTweens(GetTransform());
}

void CarBot::OnTriggerEnter(Collider2D& other) {
    if (other.GetComponent<CarController>()) SetTouchable(false);
}

void CarBot::SetTouchable(bool isTouchable) const {
    if (auto* shape = GetComponent<Collider2D>()) shape->SetEnabled(isTouchable);
}

}  // namespace Framework::Custom
