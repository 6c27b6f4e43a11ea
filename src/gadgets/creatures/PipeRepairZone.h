#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Actions {
class ActionAudioControl;
class ActionGameObjectSwap;
class ActionParticleSystemControl;
class ActionSpriteTint;
}  // namespace Framework::Actions

namespace Framework::Custom {

/// A water pipe that breaks now and then, and leaks until a tool has mended it. The zone beside it notices the tool;
/// scenes wire that to `RepairPipeZone`.
class PipeRepairZone final : public Behaviour {
public:
    /// It is broken, also at the next visit.
    bool breaked = false;
    /// The spray. Whoever repairs the pipe also ends this.
    Ref<Actions::ActionParticleSystemControl> psControl;
    /// Shows the broken pipe in place of the whole one.
    Ref<Actions::ActionGameObjectSwap> swapTextures;
    /// Goes back when the leak begins.
    Ref<Actions::ActionSpriteTint> tintAction;
    /// Without this sound the pipe never breaks.
    Ref<Actions::ActionAudioControl> pipeBreakAc;
    Ref<Actions::ActionAudioControl> pipeLeakAc;

    WIRED void RepairPipeZone();

    void OnCreate() override;
    void OnStart() override;

private:
    void OnRoomLoad();
    /// Whatever was carried over the pipe keeps it whole until the next visit.
    void DraggableExit() { CancelCalls(); }
    void BreakOrNot();
    Routine BreakPipeZone();
    Routine PipeLeakTimer();
};

}  // namespace Framework::Custom
