#pragma once

#include "pets/PetBehaviour.h"

// For kinds of pets that lack an ability.

namespace Framework::Custom {

class PetNoMovementBehaviour : public PetBehaviour, public IPetMovementBehaviour {
public:
    explicit PetNoMovementBehaviour(PetBase& pet) : PetBehaviour(pet) {}
    float GetMoveSpeedValue() const override { return 0; }
    void SetMoveSpeedValue(float) override {}
    bool IsMoving() const override { return false; }
    void Move() override {}
    void Stop() override {}
};

class PetNoMovementAnimationBehaviour : public PetBehaviour, public IPetAnimationBehaviour {
public:
    explicit PetNoMovementAnimationBehaviour(PetBase& pet) : PetBehaviour(pet) {}
    void Start() override {}
    void Stop() override {}
    bool IsExecuting() const override { return false; }
};

class PetNoStateBehaviour : public PetBehaviour, public IPetStateBehaviour {
public:
    explicit PetNoStateBehaviour(PetBase& pet) : PetBehaviour(pet) {}
    void Update() override {}
};

class PetNoTricksBehaviour : public PetBehaviour, public IPetTricksBehaviour {
public:
    explicit PetNoTricksBehaviour(PetBase& pet) : PetBehaviour(pet) {}
    void Start(PetTrickType) override {}
    void Stop() override {}
    PetTrickType GetCurrentTrick() const override { return PetTrickType::None; }
    bool IsExecuting() const { return false; }
};

class PetNoDraggableBehaviour : public IPetDraggableBehaviour {
public:
    void Draggable_onPointerDown(DownInputData) override {}
    void Draggable_onPointerUp(UpInputData) override {}
    void Draggable_onPointerTap(UpInputData) override {}
    void Draggable_OnPlacedOnGround(PlacementCollider*) override {}
    void Draggable_OnFellDown(const Collision2D&, DraggableBase*) override {}
    void Draggable_onPointerDrag(DragInputData) override {}
    PlacementCollider* GetCurrentPlacement() const override { return nullptr; }
    const Collision2D* GetCurrentCollision() const override { return nullptr; }
};

class PetNoSocketBehaviour : public IPetSocketBehaviour {
public:
    void SocketHandler_OnOverSocketEnter(SocketBase*, const ZoneEventData*, const DraggableEventData*) override {}
    void SocketHandler_OnReceivedBySocket(Socket*) override {}
    void SocketHandler_OnRemovedFromSocket(Socket*) override {}
    void SocketHandler_OnOverSocketExit(SocketBase*, const ZoneEventData*, const DraggableEventData*) override {}
    void MouthAccessorySocket_onRemovedHandlerBase(SocketBase*, SocketHandlerBase*) override {}
    void MouthAccessorySocket_onReceivedHandlerBase(SocketBase*, SocketHandlerBase*) override {}
    bool IsSittingSocket(const Socket&) const override { return false; }
    bool IsSleepingSocket(const Socket&) const override { return false; }
};

}  // namespace Framework::Custom
