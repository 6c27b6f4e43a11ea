#pragma once

#include "app/gate/ParentalViewSystem.h"

namespace Framework::Custom {

/// Brings the gate for grown-ups into the game.
class ParentalViewLoader : public Behaviour {
public:
    Ref<PrefabProvider> _prefabProvider;

    /// Made when it is first asked for.
    const std::shared_ptr<ParentalViewSystem>& GetSystem();

    void OnDestroy() override;

private:
    std::shared_ptr<ParentalViewSystem> _system;
};

}  // namespace Framework::Custom
