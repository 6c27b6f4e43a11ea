#pragma once

#include "rules/actions/ActionAudioControl.h"

namespace Framework::Custom {

/// Sounds when something hits it: a hoop, a board.
class BasketballCollision : public Behaviour {
public:
    Ref<ActionAudioControl> actionAudioControl;
    /// Also when something passes through it.
    bool detectTriggerCollision = false;

    void OnCollisionEnter(const Collision2D& collision) override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    void Sound() const;
};

}  // namespace Framework::Custom
