#pragma once

#include "engine/content/Guid.h"
#include "engine/core/Component.h"

namespace Engine {

/// Gives its object an identity by which other scenes find it. In content an object's "id" does the same.
class GuidComponent : public Behaviour {
public:
    Guid guid;

    void OnCreate() override;
    void OnDestroy() override;

    /// The object with that identity in any loaded scene, or none.
    static GameObject* Find(const Guid& guid);
};

}  // namespace Engine
