/*
 * Ties a particle module to the triggers of a carried thing. `Halt` and `Clear` act on the module
 * alone and leave `isOn` unchanged, unlike `Execute` and `Revert`.
 */
#pragma once

#include "rules/draggable/DraggableActionBase.h"
#include "rules/modules/ActionModuleParticleSystemControl.h"

namespace Framework::Actions {

/// Smokes, drips or sparkles.
class DraggableActionParticleSystemControl final : public DraggableActionBase {
public:
    ActionModuleParticleSystemControl control;
    ActionBasicProperty property;

    void Execute() override;
    void Revert() override;
    WIRED void Halt();
    WIRED void Clear() { control.Clear(); }
    void OnStart() override;
};

}  // namespace Framework::Actions
