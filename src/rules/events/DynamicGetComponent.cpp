/*
 * Resolves its object anew on each call: the explorers lead from the target to a transform, and
 * the stored type is then looked for on it, above it or below it. The runner case ignores that
 * transform and asks the managers of the scene.
 */
#include "rules/events/DynamicGetComponent.h"

#include "framework/managers/ManagerRunner.h"

namespace Framework::Actions {

void DynamicGetComponent::OnStart() {
    if (!target) target = &GetTransform();
}

Object* DynamicGetComponent::GetObject() {
    // Comes before the early returns, so the current target is renewed even when the answer is
    // null.
    _currentTarget = Custom::ModuleHierarchyExplorer::GetTransform(hierarchyExplorers, target.Get());
    const Type* type = serializableType.GetSerializedType();
    if (!type) return nullptr;
    if (getComponentIn == GetComponentInType::Runner) {
        const ManagerRunner* runner = ManagerRunner::FindManagerRunner(GetScene());
        return runner ? runner->GetManager(*type) : nullptr;
    }
    if (!_currentTarget) return nullptr;
    const GameObject& object = _currentTarget->GetGameObject();
    switch (getComponentIn) {
        case GetComponentInType::Parent:
            return object.FindComponentInParent(*type);
        case GetComponentInType::Children:
            return object.FindComponentInChildren(*type);
        default:
            return object.FindComponent(*type);
    }
}

}  // namespace Framework::Actions
