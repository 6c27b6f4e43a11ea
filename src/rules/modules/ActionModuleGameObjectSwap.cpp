/*
 * Swaps two objects by switching one off and the other on, with events before and after. The two
 * references are all it remembers, and whether the first object is active decides which way
 * `Toggle` goes.
 */
#include "rules/modules/ActionModuleGameObjectSwap.h"

#include "framework/core/Debug.h"

namespace Framework::ActionModules {

void ActionModuleGameObjectSwap::Init(const Transform* target) {
    // An object set earlier stays.
    if (!targetGameObject && target) targetGameObject = &target->GetGameObject();
}

bool ActionModuleGameObjectSwap::TakeObjects(const Transform* target, const Transform* swap) {
    // What is given is kept even if the other object is missing and the call fails.
    if (target) targetGameObject = &target->GetGameObject();
    if (swap) swapTargetGameObject = &swap->GetGameObject();
    if (targetGameObject && swapTargetGameObject) return true;
    Debug::LogWarning(TypeOf<ActionModuleGameObjectSwap>().fullName + " target or swap GO are null.");
    return false;
}

void ActionModuleGameObjectSwap::Execute(const Transform* target, const Transform* swap) {
    if (!TakeObjects(target, swap)) return;
    OnExecuteStart();
    ExecuteStart.Invoke();
    // Looked at again, since a listener of the start may have removed an object.
    if (targetGameObject) targetGameObject->SetActive(false);
    if (swapTargetGameObject) swapTargetGameObject->SetActive(true);
    OnExecuteEnd();
    ExecuteEnd.Invoke();
}

void ActionModuleGameObjectSwap::Revert(const Transform* target, const Transform* swap) {
    if (!TakeObjects(target, swap)) return;
    OnRevertStart();
    RevertStart.Invoke();
    if (targetGameObject) targetGameObject->SetActive(true);
    if (swapTargetGameObject) swapTargetGameObject->SetActive(false);
    OnRevertEnd();
    RevertEnd.Invoke();
}

void ActionModuleGameObjectSwap::Toggle(const Transform* target, const Transform* swap) {
    // Goes by the object set so far, before `target` can replace it. The toggle events enclose
    // those of `Execute` or `Revert`.
    if (!targetGameObject) return;
    OnToggleStart();
    ToggleStart.Invoke();
    if (targetGameObject->IsActiveSelf())
        Execute(target, swap);
    else
        Revert(target, swap);
    OnToggleEnd();
    ToggleEnd.Invoke();
}

}  // namespace Framework::ActionModules
