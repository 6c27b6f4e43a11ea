#include "parts/modules/ModuleHierarchyExplorer.h"

#include "engine/core/Text.h"

namespace Framework::Custom {

bool ModuleHierarchyExplorer::Matches(const Transform& transform) const {
    const std::string& name = transform.GetName();
    return strictCompare ? name == byName : ContainsIgnoringCase(name, byName);
}

Transform* ModuleHierarchyExplorer::FindBelow(const Transform& parent) const {
    if (!recursive && strictCompare) return parent.FindChild(byName);
    for (Transform* child : parent.GetChildren()) {
        if (recursive && !child->GetGameObject().IsActiveInHierarchy()) continue;
        if (Matches(*child)) return child;
        if (Transform* found = recursive ? FindBelow(*child) : nullptr) return found;
    }
    return nullptr;
}

Transform* ModuleHierarchyExplorer::GetTransform(Transform* transform) const {
    if (!transform) return nullptr;
    Transform* parent = transform->GetParent();
    switch (find) {
        case Find::Parent:
            return parent;
        case Find::NthParent:
            return transform->GetAncestor(std::max(nth, 1));
        case Find::ParentByName:
            while (parent && !Matches(*parent)) parent = parent->GetParent();
            return parent;
        case Find::ChildByName:
            return FindBelow(*transform);
        case Find::ChildByIndex:
            return transform->GetChild(byIndex);
        case Find::SiblingByName:
            return parent ? FindBelow(*parent) : nullptr;
        case Find::SiblingByIndex:
            return parent ? parent->GetChild(byIndex) : nullptr;
    }
    return nullptr;
}

Transform* ModuleHierarchyExplorer::GetTransform(const std::vector<ModuleHierarchyExplorer>& modules,
                                                 Transform* transform) {
    for (const ModuleHierarchyExplorer& module : modules) transform = module.GetTransform(transform);
    return transform;
}

}  // namespace Framework::Custom
