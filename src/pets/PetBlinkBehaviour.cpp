#include "pets/PetBlinkBehaviour.h"

namespace Framework::Custom {

void PetBlinkBehaviour::StartBlinking() {
    pet.OpenEyes();
    StartRoutine(_blinking, Blink());
    _isExecuting = true;
}

void PetBlinkBehaviour::StopBlinking() {
    StopRoutine(_blinking);
    _isExecuting = false;
}

Routine PetBlinkBehaviour::Blink() {
    Random& random = World::Get().random;
    while (true) {
        co_await Seconds{random.Between(BLINK_PAUSE_MIN, BLINK_PAUSE_MAX)};
        pet.CloseEyes();
        co_await Seconds{random.Between(BLINK_TIME_MIN, BLINK_TIME_MAX)};
        pet.OpenEyes();
    }
}

}  // namespace Framework::Custom
