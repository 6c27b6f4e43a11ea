#pragma once

#include "minigames/BasketBallArcadeGame.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Counts the balls that fall through a hoop.
class BasketballCollision2 : public Behaviour {
public:
    /// The same ball doesn't count again for so many seconds. It has several colliders, which arrive one after another.
    float cooldownForBall = 0;
    Ref<BasketBallArcadeGame> basketballArcadeGameScript;

    void OnTriggerEnter(Collider2D& other) override;

private:
    std::unordered_map<Ref<Draggable>, float> _ballAndTimeTriggered;  // when each has counted last
};

}  // namespace Framework::Custom
