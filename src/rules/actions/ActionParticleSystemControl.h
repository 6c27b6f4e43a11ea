#pragma once

#include "rules/ActionBase.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"

namespace Framework::Actions {

/// Starts and stops the particles of its target. Those that come only once leave it off again.
class ActionParticleSystemControl final : public ActionBase {
public:
    ActionModuleParticleSystemControl control;
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    WIRED void Halt();
    WIRED void Clear() { control.Clear(); }
    void OnStart() override;

private:
    /// Calls the counterpart once a system that comes only once is through.
    void CallWhenThrough(bool isDue, void (ActionParticleSystemControl::*counterpart)());

    bool executeOrRevertCalled = false;
};

}  // namespace Framework::Actions
