#pragma once

#include "touch/DraggableBase.h"
#include "touch/InputData.h"
#include "touch/PlacementCollider.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

// What a pet is doing. The numbers are stored.
enum class StateType { Standing = 0, Sitting = 1, Sleeping = 2, Dragged = 3 };
enum class MovementMode { None = 0, Walking = 1, Running = 2 };
enum class PetTrickType { None = 0, Jump = 1 };

// What pets are made of: each kind of pet chooses an object for each ability, and knows it only by these.

/// Gets it from one place to another.
class IPetMovementBehaviour {
public:
    virtual ~IPetMovementBehaviour() = default;
    virtual float GetMoveSpeedValue() const = 0;
    virtual void SetMoveSpeedValue(float speed) = 0;
    virtual bool IsMoving() const = 0;
    virtual void Move() = 0;
    virtual void Stop() = 0;
};

/// Something that is seen or heard of it for a while.
class IPetAnimationBehaviour {
public:
    virtual ~IPetAnimationBehaviour() = default;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual bool IsExecuting() const = 0;
};

class IPetStateBehaviour {
public:
    virtual ~IPetStateBehaviour() = default;
    /// Plays what belongs to the pet's present state.
    virtual void Update() = 0;
};

class IPetBlinkBehaviour {
public:
    virtual ~IPetBlinkBehaviour() = default;
    virtual void StartBlinking() = 0;
    virtual void StopBlinking() = 0;
    virtual bool IsExecuting() const = 0;
};

class IPetDirtBehaviour {
public:
    virtual ~IPetDirtBehaviour() = default;
    virtual void ActivateDirtGameObjects() = 0;
    virtual void DeactivateDirtGameObjects() = 0;
    virtual void UpdateDirtGameObjectsPositions() = 0;
    virtual bool DirtGameObjectsAreActive() const = 0;
};

class IPetTricksBehaviour {
public:
    virtual ~IPetTricksBehaviour() = default;
    virtual void Start(PetTrickType trick) = 0;
    virtual void Stop() = 0;
    virtual PetTrickType GetCurrentTrick() const = 0;
};

class IPetTrick {
public:
    virtual ~IPetTrick() = default;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual bool IsExecuting() const = 0;
    virtual PetTrickType GetTrickType() const = 0;
};

/// Answers fingers and the ground.
class IPetDraggableBehaviour {
public:
    virtual ~IPetDraggableBehaviour() = default;
    virtual void Draggable_onPointerDown(DownInputData data) = 0;
    virtual void Draggable_onPointerUp(UpInputData data) = 0;
    virtual void Draggable_onPointerTap(UpInputData data) = 0;
    virtual void Draggable_OnPlacedOnGround(PlacementCollider* surface) = 0;
    virtual void Draggable_OnFellDown(const Collision2D& collision, DraggableBase* thing) = 0;
    virtual void Draggable_onPointerDrag(DragInputData data) = 0;
    /// What it was set down on, or none.
    virtual PlacementCollider* GetCurrentPlacement() const = 0;
    /// What it fell onto last, or none.
    virtual const Collision2D* GetCurrentCollision() const = 0;
};

/// Answers the places that hold it, and that it holds things in.
class IPetSocketBehaviour {
public:
    virtual ~IPetSocketBehaviour() = default;
    virtual void SocketHandler_OnOverSocketEnter(SocketBase* socket, const ZoneEventData* zone,
                                                 const DraggableEventData* thing) = 0;
    virtual void SocketHandler_OnReceivedBySocket(Socket* socket) = 0;
    virtual void SocketHandler_OnRemovedFromSocket(Socket* socket) = 0;
    virtual void SocketHandler_OnOverSocketExit(SocketBase* socket, const ZoneEventData* zone,
                                                const DraggableEventData* thing) = 0;
    virtual void MouthAccessorySocket_onRemovedHandlerBase(SocketBase* socket, SocketHandlerBase* item) = 0;
    virtual void MouthAccessorySocket_onReceivedHandlerBase(SocketBase* socket, SocketHandlerBase* item) = 0;
    virtual bool IsSittingSocket(const Socket& socket) const = 0;
    virtual bool IsSleepingSocket(const Socket& socket) const = 0;
};

}  // namespace Framework::Custom
