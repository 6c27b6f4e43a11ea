#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"
#include "framework/Namespaces.h"
#include "framework/managers/ManagerOrder.h"

namespace Framework::Core {
class ManagerRunner;
}

namespace Framework::Core::Managers {

/// One service of the town that everything may use: touches, sounds, rooms, saves. A data asset, so its settings are
/// content; the runner of the game scene drives it.
class ManagerBase : public DataAsset {
public:
    /// Lower ones have their turn first, in every hook. See `ManagerOrder`.
    virtual int32_t GetOrder() const = 0;

    /// The runner was made. Managers of a lower order are ready by now.
    virtual void HandleAwake(ManagerRunner& runner);
    /// All managers are awake, and so is the scene.
    virtual void HandleStart(ManagerRunner& runner);
    virtual void HandleUpdate(ManagerRunner& runner);
    virtual void HandleLateUpdate(ManagerRunner& runner);
    /// The game is about to start anew. Shared managers live on: they let go of everything that goes with the scenes.
    virtual void HandleReloadGame() {}

    ManagerRunner* GetManagerRunner() const;

protected:
    Ref<ManagerRunner> managerRunner;
};

}  // namespace Framework::Core::Managers
