/*
 * Runs the sound module on the target and keeps `isOn` beside it. Besides `Revert`, the callback
 * given to the module clears `isOn`, and the next tap of a tap toggle then executes instead of
 * reverting.
 */
#include "rules/draggable/DraggableActionAudioControl.h"

namespace Framework::Actions {

void DraggableActionAudioControl::OnStart() {
    control.debugGO = &GetGameObject();
    if (!updateOnStart) return;
    if (isOn)
        Execute();
    else
        Revert();
}

void DraggableActionAudioControl::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    control.ExecuteToEnd(*this, GetTarget(), [this] { isOn = false; });
}

void DraggableActionAudioControl::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    control.Revert(GetTarget());
}

}  // namespace Framework::Actions
