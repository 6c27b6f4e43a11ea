/*
 * Passes both commands to the derived class's module with target and property, then sets the
 * switch.
 */
#include "rules/actions/TweenAction.h"

namespace Framework::Actions {

void TweenAction::Execute() {
    if (!IsEnabled()) return;
    GetModule().Execute(target.Get(), property);
    SetOn(true);
}

void TweenAction::Revert() {
    if (!IsEnabled()) return;
    GetModule().Revert(target.Get(), property);
    SetOn(false);
}

}  // namespace Framework::Actions
