#pragma once

#include <string>
#include <vector>

#include "engine/core/Transform.h"
#include "parts/modules/Module.h"

namespace Framework::Custom {

/// A step from one object to a relative of it, as designers describe it: to the parent, to the child "door".
struct RECORD ModuleHierarchyExplorer : Module {
    enum class Find {
        Parent = 0,
        NthParent = 1,
        ParentByName = 2,
        ChildByName = 3,
        ChildByIndex = 4,
        SiblingByName = 5,
        SiblingByIndex = 6
    };

    Find find = Find::Parent;
    int32_t nth = 0;
    int32_t byIndex = 0;
    std::string byName;
    /// The name must be equal; otherwise it is enough that the object's name contains it, in large or small letters.
    bool strictCompare = false;
    /// Also looks below the children, at active objects only.
    bool recursive = false;

    /// None where there is no such relative, and for none.
    Transform* GetTransform(Transform* transform) const;
    /// Goes all the steps, one after another.
    static Transform* GetTransform(const std::vector<ModuleHierarchyExplorer>& modules, Transform* transform);

private:
    bool Matches(const Transform& transform) const;
    Transform* FindBelow(const Transform& parent) const;
};

}  // namespace Framework::Custom
