/*
 * Runs endless tweens that shake one object and spin others, kept in one list so that they end
 * together.
 */
#include "parts/DrivingMotion.h"

#include "engine/core/GameObject.h"
#include "engine/tween/TransformTweens.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

constexpr float kShakeSeconds = 0.5f, kTurnSeconds = 0.5f;

void DrivingMotion::Start(const GameObject* body, float strength, std::initializer_list<const GameObject*> wheels) {
    // Ends an earlier run first, or a second start would stack tweens on the same parts.
    Stop();
    if (body) _tweens.push_back(ShakePosition(body->GetTransform(), {0, strength, 0}, kShakeSeconds));
    for (const GameObject* wheel : wheels)
        if (wheel)
            _tweens.push_back(
                TweenLocalRotation(wheel->GetTransform(), {0, 0, -360}, kTurnSeconds, TurnMode::AddAboutObject));
    for (const Tween& tween : _tweens) tween.SetLoops(Tween::kEndless).SetEase(Ease::Linear);
}

void DrivingMotion::Stop() {
    // The list is emptied before the kills, so a second stop finds nothing.
    for (const Tween& tween : std::exchange(_tweens, {})) tween.Kill();
}

}  // namespace Framework::Custom
