#include "travel/lifts/Karrow1RopeHandler.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {
namespace {

constexpr float kBasketSpeed = 0.08f * 30;  // units a second
constexpr float kRopeLength = 1.1f;
constexpr float kCrankSoundSeconds = 5.33f;

}  // namespace

void Karrow1RopeHandler::OnStart() {
    if (!clickable || !lever || !basket) return;
    clickable->onPointerHold.Add(this, &Karrow1RopeHandler::Turn);
    clickable->onPointerUp.Add(this, &Karrow1RopeHandler::Silence);
}

void Karrow1RopeHandler::Turn(HoldInputData data) {
    const float before = lever->GetLocalEulerAngles().z;
    lever->SetAngle(DirectionAngle(data.worldPosition - Vector2(lever->GetPosition())) - 90);
    const float turn = lever->GetLocalEulerAngles().z - before;
    if (turn == 0) return Silence();
    if (Time::Now() > _silentUntil && soundAc) soundAc->Execute();
    _silentUntil = Time::Now() + kCrankSoundSeconds;
    goingRight = turn < 0;
    MoveBasket();
}

void Karrow1RopeHandler::MoveBasket() {
    const float way = (goingRight ? -kBasketSpeed : kBasketSpeed) * Time::Delta();
    basket->SetPosition(basket->GetPosition() + basket->GetUp() * way);
    const Vector3 place = basket->GetLocalPosition();
    basket->SetLocalPosition({place.x, std::clamp(place.y, kLowest, kHighest), 0});
    if (!rope) return;
    const float length = Distance(rope->GetPosition(), basket->GetPosition());
    const Vector3 scale = rope->GetLocalScale();
    rope->SetLocalScale({scale.x, kRopeLength * length, scale.z});
}

void Karrow1RopeHandler::Silence() {
    if (soundAc && soundAc->IsOn()) soundAc->Revert();
    _silentUntil = 0;
}

}  // namespace Framework::Custom
