/*
 * Runs whichever module the derived class returns from `GetModule`, with `isOn` set beforehand;
 * while disabled, neither happens.
 */
#include "rules/draggable/DraggableTweenAction.h"

namespace Framework::Actions {

void DraggableTweenAction::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    GetModule().Execute(GetTarget(), property);
}

void DraggableTweenAction::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    GetModule().Revert(GetTarget(), property);
}

}  // namespace Framework::Actions
