/*
 * Sets `isOn` before the event goes out, so listeners already see the new state; while disabled,
 * neither happens.
 */
#include "rules/draggable/DraggableAction.h"

namespace Framework::Actions {

void DraggableAction::Execute() {
    if (!IsEnabled()) return;
    isOn = true;
    Executed.Invoke();
}

void DraggableAction::Revert() {
    if (!IsEnabled()) return;
    isOn = false;
    Reverted.Invoke();
}

}  // namespace Framework::Actions
