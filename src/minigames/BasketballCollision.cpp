#include "minigames/BasketballCollision.h"

namespace Framework::Custom {

void BasketballCollision::OnCollisionEnter(const Collision2D&) { Sound(); }

void BasketballCollision::OnTriggerEnter(Collider2D&) {
    if (detectTriggerCollision) Sound();
}

void BasketballCollision::Sound() const {
    if (actionAudioControl) actionAudioControl->Execute();
}

}  // namespace Framework::Custom
