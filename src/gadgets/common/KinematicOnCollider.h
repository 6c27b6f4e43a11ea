#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Collision2D.h"
#include "touch/InputData.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Holds what lands on it exactly there, until somebody takes it.
class KinematicOnCollider : public Behaviour {
public:
    std::vector<Ref<Draggable>> draggables;

    void OnStart() override;
    void OnCollisionEnter(const Collision2D& collision) override;

private:
    void HandleDown(DownInputData data);
};

}  // namespace Framework::Custom
