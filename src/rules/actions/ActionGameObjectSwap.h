#pragma once

#include "rules/ActionBase.h"
#include "rules/modules/ActionModuleGameObjectSwap.h"

namespace Framework::Actions {

/// Hides one object and shows another in its place.
class ActionGameObjectSwap final : public ActionBase {
public:
    ActionModuleGameObjectSwap actionModule;
    /// Fits the touch area of its own object to what is seen.
    bool updateColliders = false;
    bool updateOnStart = false;

    void Execute() override;
    void Revert() override;
    /// By what is to be seen; the switch stays as it is.
    WIRED void Toggle();
    void OnStart() override;

private:
    void RefitColliders();
};

}  // namespace Framework::Actions
