#pragma once

#include "pets/PetBehaviour.h"

namespace Framework::Custom {

/// Shows the pet's dirt, where it belongs in the present state.
class PetDirtBehaviour : public PetBehaviour, public IPetDirtBehaviour {
public:
    explicit PetDirtBehaviour(PetBase& pet) : PetBehaviour(pet) {}

    void ActivateDirtGameObjects() override {
        ForPresentState(&PetDirtPositionsByState::Show);
        _dirtGameObjectsAreActive = true;
    }
    void DeactivateDirtGameObjects() override {
        ForPresentState(&PetDirtPositionsByState::Hide);
        _dirtGameObjectsAreActive = false;
    }
    void UpdateDirtGameObjectsPositions() override { ForPresentState(&PetDirtPositionsByState::UpdatePositions); }
    bool DirtGameObjectsAreActive() const override { return _dirtGameObjectsAreActive; }

private:
    void ForPresentState(void (PetDirtPositionsByState::*operation)() const) const {
        for (const PetDirtPositionsByState& dirt : pet.dirtGameObjects)
            if (dirt.petState == pet.GetCurrentState()) (dirt.*operation)();
    }

    bool _dirtGameObjectsAreActive = false;
};

}  // namespace Framework::Custom
