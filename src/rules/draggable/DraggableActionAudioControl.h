/*
 * Ties a sound module to the triggers of a carried thing. The module is handed the target on each
 * call, also when the clip is changed.
 */
#pragma once

#include "rules/draggable/DraggableActionBase.h"
#include "rules/modules/ActionModuleAudioControl.h"

namespace Framework::Actions {

/// Sounds.
class DraggableActionAudioControl final : public DraggableActionBase {
public:
    ActionModuleAudioControl control;

    void Execute() override;
    void Revert() override;
    WIRED void SetAudioClip(AudioClip* clip) { control.SetAudioClip(GetTarget(), clip); }
    void OnStart() override;
};

}  // namespace Framework::Actions
