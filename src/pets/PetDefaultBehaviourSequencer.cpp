#include "pets/PetDefaultBehaviourSequencer.h"

#include "pets/PetBase.h"

namespace Framework::Custom {

void PetDefaultBehaviourSequencer::StartNextBehaviour() {
    if (_pet.GetCurrentState() != StateType::Standing) return;
    switch (++_currentStateIndex) {
        case 0:
            _pet.StartMovement();
            _pet.StartMovementAnimation();
            break;
        case 1:
            _pet.PlayTapSound();
            break;
        case 2:
            _pet.ChangeState(StateType::Sitting);
            break;
        default:
            ResetBehaviourIndex();
            _pet.ChangeState(StateType::Sleeping);
    }
}

}  // namespace Framework::Custom
