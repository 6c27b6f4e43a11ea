#pragma once

#include "engine/core/World.h"
#include "framework/managers/ManagerRunner.h"
#include "pets/PetBase.h"

namespace Framework::Custom {

/// Base of what a pet can do. The pet owns it. What takes time runs with the managers, and so goes on while the pet is
/// hidden; whoever starts it stops it when the pet ends.
class PetBehaviour {
public:
    virtual ~PetBehaviour() = default;

protected:
    explicit PetBehaviour(PetBase& pet) : pet(pet), managerRunner(ManagerRunner::FindManagerRunner()) {}

    /// In place of the one that the handle names.
    void StartRoutine(RoutineHandle& handle, Routine routine) const {
        StopRoutine(handle);
        if (managerRunner) handle = managerRunner->StartRoutine(std::move(routine));
    }
    void StopRoutine(RoutineHandle& handle) const {
        if (managerRunner) managerRunner->StopRoutine(std::exchange(handle, {}));
    }

    PetBase& pet;
    Ref<ManagerRunner> managerRunner;
};

}  // namespace Framework::Custom
