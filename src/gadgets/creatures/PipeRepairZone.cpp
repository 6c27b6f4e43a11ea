#include "gadgets/creatures/PipeRepairZone.h"

#include "engine/core/World.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/actions/ActionParticleSystemControl.h"
#include "rules/actions/ActionSpriteTint.h"
#include "touch/Zone.h"

namespace Framework::Custom {
namespace {

constexpr float kCheckSeconds = 2, kSecondsBeforeBreak = 10, kSecondsBeforeSpray = 1;
constexpr float kLeakSoundSeconds = 3, kLeakSilenceSeconds = 8;
constexpr int kBreaksUpTo = 25;  // of 0 to 100

void Run(const Ref<Actions::ActionBase>& action) {
    if (action) action->Execute();
}
void Undo(const Ref<Actions::ActionBase>& action) {
    if (action) action->Revert();
}

}  // namespace

void PipeRepairZone::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &PipeRepairZone::OnRoomLoad);
}

void PipeRepairZone::OnStart() {
    if (auto* zone = GetComponent<Zone>()) zone->onDraggableExit.Add(this, &PipeRepairZone::DraggableExit);
}

void PipeRepairZone::OnRoomLoad() {
    if (!pipeBreakAc) return;
    pipeBreakAc->Revert();
    if (!breaked) return CallLater(&PipeRepairZone::BreakOrNot, kCheckSeconds);
    // The room may have been left right after the break.
    if (psControl && !psControl->IsOn()) psControl->Execute();
    StartRoutine(PipeLeakTimer());
    Undo(tintAction);
}

void PipeRepairZone::BreakOrNot() {
    if (World::Get().random.Integer(0, 101) > kBreaksUpTo)
        CallLater(&PipeRepairZone::BreakOrNot, kCheckSeconds);
    else
        StartRoutine(BreakPipeZone());
}

Routine PipeRepairZone::BreakPipeZone() {
    co_await Seconds{kSecondsBeforeBreak};
    breaked = true;
    Run(swapTextures);
    Run(pipeBreakAc);
    co_await Seconds{kSecondsBeforeSpray};
    Run(psControl);
    Run(pipeLeakAc);
    StartRoutine(PipeLeakTimer());
    Undo(tintAction);
}

Routine PipeRepairZone::PipeLeakTimer() {
    while (breaked) {
        co_await Seconds{kLeakSoundSeconds};
        Undo(pipeLeakAc);
        co_await Seconds{kLeakSilenceSeconds};
        Run(pipeLeakAc);
    }
}

void PipeRepairZone::RepairPipeZone() {
    breaked = false;
    StopAllRoutines();
    CancelCalls();
    Undo(pipeLeakAc);
    Undo(swapTextures);
}

}  // namespace Framework::Custom
