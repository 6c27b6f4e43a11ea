#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Moves loose things that come into its trigger to one place, and lets them fall from there.
class Karrow21OnColliderHandler : public Behaviour {
public:
    Ref<Transform> globalPositionToMoveObjects;
    float delay = 0.01f;

    void OnTriggerEnter(Collider2D& other) override;

private:
    void TakeAllDraggablesToScene();
    std::vector<Ref<Draggable>> _waiting;
};

}  // namespace Framework::Custom
