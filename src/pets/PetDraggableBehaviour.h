#pragma once

#include "pets/PetBehaviour.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// A finger wakes it, carries it and makes it do things; it remembers where it was put down.
class PetDraggableBehaviour : public PetBehaviour, public IPetDraggableBehaviour {
public:
    PetDraggableBehaviour(PetBase& pet, Draggable* thing);

    void Draggable_onPointerDown(DownInputData data) override;
    void Draggable_onPointerUp(UpInputData) override {}
    void Draggable_onPointerTap(UpInputData data) override;
    void Draggable_OnPlacedOnGround(PlacementCollider* surface) override;
    void Draggable_OnFellDown(const Collision2D& collision, DraggableBase* thing) override;
    void Draggable_onPointerDrag(DragInputData data) override;
    PlacementCollider* GetCurrentPlacement() const override { return currentPlacement.Get(); }
    const Collision2D* GetCurrentCollision() const override { return currentCollision ? &*currentCollision : nullptr; }

    /// Takes no notice of the thing any more.
    void Dispose() { _subscriptions.clear(); }

protected:
    Ref<Draggable> draggable;
    Ref<PlacementCollider> currentPlacement;
    std::optional<Collision2D> currentCollision;

private:
    void Land();

    bool _canInteractWith = true;  // not while it falls
    std::vector<Subscription> _subscriptions;
};

/// Turns round in the air to look where it is carried.
class PetFlipInAirDraggableBehaviour : public PetDraggableBehaviour {
public:
    PetFlipInAirDraggableBehaviour(PetBase& pet, Draggable* thing, class PetLeftRightMovementBehaviour* movement)
        : PetDraggableBehaviour(pet, thing), _movementBehaviour(movement) {}

    void Draggable_onPointerDrag(DragInputData data) override;

private:
    PetLeftRightMovementBehaviour* _movementBehaviour;  // the pet owns both
};

}  // namespace Framework::Custom
