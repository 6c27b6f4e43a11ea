#pragma once

#include <string>
#include <vector>

#include "engine/core/Text.h"
#include "engine/physics/Collider2D.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Names for the colliders of one object.
class MultiColliderData : public Behaviour {
public:
    struct RECORD Module {
        std::string name;
        Ref<Collider2D> collider;
    };
    std::vector<Module> colliders;

    /// None where it is not listed.
    const std::string* GetNameByCollider(const Collider2D* collider) const {
        for (const Module& module : colliders)
            if (module.collider == collider) return &module.name;
        return nullptr;
    }
    /// By the exact name, or by a part of it in large or small letters.
    Collider2D* GetColliderByName(std::string_view name, bool strict) const {
        for (const Module& module : colliders)
            if (strict ? module.name == name : ContainsIgnoringCase(module.name, name)) return module.collider.Get();
        return nullptr;
    }
};

}  // namespace Framework::Custom
