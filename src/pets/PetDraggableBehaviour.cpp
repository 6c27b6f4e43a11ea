#include "pets/PetDraggableBehaviour.h"

#include "pets/PetAnimator.h"
#include "pets/PetLeftRightMovementBehaviour.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

PetDraggableBehaviour::PetDraggableBehaviour(PetBase& pet, Draggable* thing) : PetBehaviour(pet), draggable(thing) {
    if (!thing) return;
    const Rigidbody2D* body = thing->draggableRigidbody2D.Get();
    const Transform* parent = pet.GetTransform().GetParent();
    if (body && body->GetBodyType() == BodyType::Kinematic && parent)
        currentPlacement = parent->GetComponent<PlacementCollider>();

    // By what a kind of pet makes of these operations.
    auto listen = [this]<class... Arguments>(Event<Arguments...>& event, auto handler) {
        _subscriptions.push_back(event.Add(std::function<void(Arguments...)>(std::move(handler))));
    };
    listen(thing->onPointerDown, [this](DownInputData data) { Draggable_onPointerDown(data); });
    listen(thing->OnDroppedInAir, [this](DraggableBase*) { _canInteractWith = false; });
    listen(thing->onPointerTap, [this](UpInputData data) { Draggable_onPointerTap(data); });
    listen(thing->onPointerDrag, [this](DragInputData data) { Draggable_onPointerDrag(data); });
    listen(thing->OnFellDown,
           [this](const Collision2D& collision, DraggableBase* fallen) { Draggable_OnFellDown(collision, fallen); });
    listen(thing->OnPlacedOnGround, [this](PlacementCollider* surface) { Draggable_OnPlacedOnGround(surface); });
    // It may have been thrown away while it was carried or fell.
    listen(thing->onRespawned, [this](Draggable* back) {
        if (!back->GetComponentInParent<SocketBase>()) Land();
    });
}

void PetDraggableBehaviour::Draggable_onPointerDown(DownInputData) {
    const auto* handler = pet.GetComponent<SocketHandlerBase>();
    if (!_canInteractWith || (handler && handler->InSocket())) return;
    if (auto* animator = pet.GetComponent<PetAnimator>(); animator && animator->IsJumpAnimationPlaying()) {
        animator->SetToIdle();
        pet.ChangeState(StateType::Standing);
    }
    if (pet.GetCurrentState() != StateType::Standing || pet.GetCurrentMovementMode() != MovementMode::None)
        pet.ChangeState(StateType::Standing);
}

void PetDraggableBehaviour::Draggable_onPointerTap(UpInputData) {
    const Transform* parent = pet.GetTransform().GetParent();
    if (_canInteractWith && !(parent && parent->GetComponent<SocketBase>())) pet.PlayNextTapSequence();
}

void PetDraggableBehaviour::Land() {
    _canInteractWith = true;
    pet.ChangeState(StateType::Standing);
}

void PetDraggableBehaviour::Draggable_OnPlacedOnGround(PlacementCollider* surface) {
    currentPlacement = surface;
    currentCollision.reset();
    Land();
}

void PetDraggableBehaviour::Draggable_OnFellDown(const Collision2D& collision, DraggableBase*) {
    currentCollision = collision;
    currentPlacement = nullptr;
    Land();
}

void PetDraggableBehaviour::Draggable_onPointerDrag(DragInputData) {
    if (pet.GetCurrentState() != StateType::Dragged) pet.ChangeState(StateType::Dragged);
}

void PetFlipInAirDraggableBehaviour::Draggable_onPointerDrag(DragInputData data) {
    PetDraggableBehaviour::Draggable_onPointerDrag(data);
    if (_movementBehaviour) _movementBehaviour->CheckPositionAndFlip();
}

}  // namespace Framework::Custom
