#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"
#include "engine/physics/Collision2D.h"
#include "framework/Namespaces.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Keeps what is put on a narrow board inside its width. What is wider than the board slips off.
class DraggableFitOnCollider : public Behaviour {
public:
    void OnStart() override;
    void OnCollisionEnter(const Collision2D& collision) override;
    void OnTriggerEnter(Collider2D& other) override;

private:
    void Fit(Draggable& thing, bool isOnTrigger);
    /// How far it must go to the right to be inside.
    float GetWayInside(const Draggable& thing) const;
    Routine Drop(Ref<Draggable> thing);
    Routine PlaceInside(Ref<Draggable> thing);

    Ref<Collider2D> _mainCollider;
};

}  // namespace Framework::Custom
