#include "rules/actions/ActionGameObjectSwap.h"

namespace Framework::Actions {

void ActionGameObjectSwap::OnStart() {
    if (!updateOnStart) return;
    if (IsOn())
        Execute();
    else
        Revert();
}

void ActionGameObjectSwap::Execute() {
    if (!IsEnabled()) return;
    actionModule.Execute();
    SetOn(true);
    RefitColliders();
}

void ActionGameObjectSwap::Revert() {
    if (!IsEnabled()) return;
    actionModule.Revert();
    SetOn(false);
    RefitColliders();
}

void ActionGameObjectSwap::Toggle() {
    if (!IsEnabled()) return;
    actionModule.Toggle();
    RefitColliders();
}

void ActionGameObjectSwap::RefitColliders() {
    if (updateColliders) RefitDraggable();
}

}  // namespace Framework::Actions
