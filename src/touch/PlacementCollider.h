#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Collider2D.h"
#include "framework/core/Interogation.h"
#include "touch/IHoldGameObject.h"

namespace Framework::Core {

class Draggable;

/// A surface that things can stand on without a socket: a floor, a shelf, the top of a table. What stands on it is its
/// child, and it keeps the right things in front.
///
/// Things are set down on trigger areas and fall onto solid ones, so most surfaces have both on one object.
class PlacementCollider final : public Behaviour, public IHoldGameObject {
public:
    /// Everyone must agree that the foot with this collider may stand here.
    Interogation<const Collider2D*> canHoldCollider;

    /// The first collider of its object.
    Collider2D* GetEventCollider();
    bool CanHoldCollider(const Collider2D* collider) const { return canHoldCollider.AllTrue(collider); }

    /// What stands on it, in the order of the children.
    std::vector<Draggable*> GetChildDraggables() const;
    /// On a trigger area what stands lower is in front, on a solid one what came later.
    void UpdateOrder();
    void UpdateOrder(Draggable& draggable);

    bool CanHold(GameObject* object) override;
    bool IsHoldingMe(GameObject* object) override;
    void HoldMe(GameObject* object) override;
    void HoldMe(GameObject* object, const Sockets::ReceivingSetting*) override { HoldMe(object); }

    void OnChildrenChanged() override { UpdateOrder(); }

private:
    Ref<Collider2D> _eventCollider;
};

}  // namespace Framework::Core
