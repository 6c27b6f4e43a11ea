#pragma once

namespace Framework::Custom {

class PetBase;

/// What one tap after another makes a pet do: go, make its sound, sit, sleep, and then the same again.
class PetDefaultBehaviourSequencer {
public:
    explicit PetDefaultBehaviourSequencer(PetBase& pet) : _pet(pet) {}

    /// Only a standing pet goes on to the next one.
    void StartNextBehaviour();
    void ResetBehaviourIndex() { _currentStateIndex = -1; }

private:
    PetBase& _pet;  // which owns this
    int _currentStateIndex = -1;
};

}  // namespace Framework::Custom
