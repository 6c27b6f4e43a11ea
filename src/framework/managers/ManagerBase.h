#pragma once

#include <vector>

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

    /// Those of the game that runs, by their order.
    static const std::vector<Ref<ManagerBase>>& GetAllRunning();
    /// Where the runner works with a copy, scenes that call the asset reach the copy.
    DataAsset& GetActor() override { return runningCopy ? *runningCopy : *this; }
    UNSAVED Ref<ManagerBase> runningCopy;

protected:
    Ref<ManagerRunner> managerRunner;
};

}  // namespace Framework::Core::Managers

namespace Framework::Core {

/// The running manager of the class, or none: `if (auto* sounds = FindManager<SoundManager>()) sounds->Play(...)`.
template <class T>
T* FindManager() {
    for (const auto& manager : Managers::ManagerBase::GetAllRunning())
        if (T* found = Cast<T>(manager.Get())) return found;
    return nullptr;
}

/// The running manager of a class that nothing works without. Where there is none, the work that asked for it ends.
template <class T>
T& GetManager() {
    if (T* found = FindManager<T>()) return *found;
    throw NoObjectError();
}

}  // namespace Framework::Core
