#include "minigames/BasketballCollision2.h"

#include "engine/core/Time.h"
#include "minigames/BallDetector.h"

namespace Framework::Custom {

void BasketballCollision2::OnTriggerEnter(Collider2D& other) {
    auto* ball = other.GetComponentInParent<Draggable>();
    // Somebody who only stands before the hoop is no basket.
    if (!ball || !BallDetector::IsBall(ball->GetGameObject())) return;
    const auto [entry, isNew] = _ballAndTimeTriggered.try_emplace(ball, Time::Now());
    if (!isNew) {
        if (Time::Now() <= entry->second + cooldownForBall) return;
        entry->second = Time::Now();
    }
    if (basketballArcadeGameScript) basketballArcadeGameScript->Triggered();
}

}  // namespace Framework::Custom
