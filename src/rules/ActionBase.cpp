/*
 * Switches between Execute and Revert by a flag that the base versions of both set. An override
 * that leaves out the base call would make ExecuteRevert run the same one again.
 */
#include "rules/ActionBase.h"

#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Actions {

void ActionBase::OnCreate() {
    if (!target) target = &GetTransform();
}

void ActionBase::ExecuteRevert() {
    if (_isOn)
        Revert();
    else
        Execute();
}

void ActionBase::ForgetTarget(const Transform& forgotten) {
    // Leaves no target at all: the own object is filled in only by OnCreate.
    if (target == &forgotten) target = nullptr;
}

ActionBase* ActionBase::FindWired(const FrameworkEvent& event) {
    // Listeners whose target is no action are passed over.
    for (const FrameworkEventListener& listener : event.listeners)
        if (auto* action = Cast<ActionBase>(listener.targetObject.Get())) return action;
    return nullptr;
}

void ActionBase::RefitDraggable() const {
    if (auto* draggable = GetComponent<Draggable>())
        draggable->CalculateColliders(true, true);
    else
        Debug::LogWarning(GetType().fullName + " no draggable found to update colliders on: " + GetName() + " (" +
                              GetType().fullName + ")",
                          this);
}

}  // namespace Framework::Actions
