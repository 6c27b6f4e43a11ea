#pragma once

#include "engine/core/Text.h"
#include "framework/core/ComeToRest.h"
#include "framework/events/FrameworkEvent.h"
#include "parts/ParticleSystemEntity.h"
#include "touch/sockets/DraggableSocketHandler.h"

// Small components beside a collider: they do something with the things that land on it or come into it.

namespace Framework::Custom {

/// Pushes what comes into its trigger, or stays there: a fan, a current. Things in sockets and piles are left alone.
/// The events tell of everything.
class TriggerZone : public Behaviour {
public:
    enum class TriggerType { OnTriggerStay = 0, OnTriggerEnter = 1 };

    float forceX = 5, forceY = 0;
    TriggerType triggerType = TriggerType::OnTriggerStay;
    std::vector<Ref<KeyTag>> draggablesToIgnore;
    Event<Transform*> OnEntered, OnStayed;
    FrameworkEventTransform triggerEnter, triggerStay;

    WIRED void SetXForce(float force) { forceX = force; }
    WIRED void SetYForce(float force) { forceY = force; }

    void OnTriggerEnter(Collider2D& other) override;
    void OnTriggerStay(Collider2D& other) override;

private:
    void Push(GameObject& object) const;
};

/// Offers what lands on it to a socket, after a moment. What that refuses slips down and falls on.
class ColliderGoToSocket : public Behaviour {
public:
    Ref<Socket> socketToGoTo;
    float moveDownByThisAmount = 0.2f;
    float waitAmountBeforeLettingItemGo = 0.1f;

    void OnCollisionEnter(const Collision2D& collision) override;

private:
    Routine Offer(Ref<SocketHandlerBase> handler);
};

/// Holds only so many things: the next one that lands slips down and falls on. A place is free again when a child takes
/// a thing away.
class MaxItemColliderSuport : public Behaviour {
public:
    int32_t maxDraggable = 3;
    std::vector<Ref<Draggable>> draggables;

    WIRED void Drop(Draggable* draggable);
    void OnCollisionEnter(const Collision2D& collision) override;

private:
    void HandleMoved(DragInputData data);
};

/// Holds what lands on it exactly there, until somebody takes it.
class KinematicOnCollider : public Behaviour {
public:
    std::vector<Ref<Draggable>> draggables;

    void OnStart() override;
    void OnCollisionEnter(const Collision2D& collision) override;

private:
    void HandleDown(DownInputData data);
};

/// Throws up what lands on it: a trampoline. What is wider than it slips off. Something that jumps on and on is heard less
/// and less, until a finger takes it.
class Phisics2DOnCollisionEnter : public Behaviour, public IComeToRest {
public:
    enum class PhysicActionType { AddForce = 0, AddVelocity = 1 };

    PhysicActionType physicActionType = PhysicActionType::AddForce;
    Vector2 forceValue;
    /// So long after the push a thing comes to rest again where it lands.
    float timeToResetKinematicWhenDown = 0.1f;
    /// It must also land with its whole width on it.
    bool insideCollider = false;
    // What slips off may leave its parent, and be drawn at this place in the order then.
    bool setNullParentWhenFalling = false;
    int32_t draggableSortingOrderWhenFalling = 0;
    Ref<ParticleSystemEntity> psOnCollision;
    Ref<AudioClip> sound;
    /// Takes in the pets that land well.
    Ref<Socket> socketForReceive;
    FrameworkEvent OnExecuteForce;
    FrameworkEventTransform OnExecuteForceTarget;

    void OnCollisionEnter(const Collision2D& collision) override;
    void ComeToRest() override { ResetKinematicWhenDown(); }

private:
    bool Fits(const Draggable& thing) const;
    void PlaySound(Draggable& thing);
    void HandleTaken(DownInputData data);
    Routine Push(Ref<Draggable> thing);
    Routine Drop(Ref<Draggable> thing);
    Routine Receive(Ref<GameObject> pet);
    void ResetKinematicWhenDown();

    /// What was pushed a moment ago and doesn't rest yet where it lands.
    std::vector<Ref<Draggable>> _pushed;
    /// How often each thing has landed since a finger had it.
    std::vector<std::pair<Ref<Draggable>, int>> _landings;
};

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

/// Tells how large a collider is, if wanted combined with a number.
class ColliderSizeCheck : public Behaviour {
public:
    enum class CheckType { Size = 0, Extents = 1 };
    enum class MathOperation { None = 0, Add = 1, Substract = 2, Multiply = 3, Divide = 4, Mod = 5 };

    Ref<Collider2D> colliderToCheck;
    CheckType checkType = CheckType::Size;
    MathOperation operation = MathOperation::None;
    float valueForOperation = 0;

    WIRED void SetCollider(Collider2D* collider) { colliderToCheck = collider; }
    WIRED float GetXBounds() { return Measure(&Vector3::x); }
    WIRED float GetYBounds() { return Measure(&Vector3::y); }
    WIRED std::string GetXBoundsString() { return Engine::ToText(GetXBounds()); }
    WIRED std::string GetYBoundsString() { return Engine::ToText(GetYBounds()); }

private:
    float Measure(float Vector3::*axis) const;
};

}  // namespace Framework::Custom
