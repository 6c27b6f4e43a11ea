#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "touch/Clickable.h"
#include "touch/sockets/DraggableSocketHandler.h"

// Small components that say how things stand on a gadget, or leave it.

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

/// Turns a thing of one kind to look the way it is carried, while it is over the zone beside this.
class DraggableZoneFlip : public Behaviour {
public:
    Ref<KeyTag> draggableKeyTag;

    void OnStart() override;

private:
    void HandleEnter(ZoneEventData&, DraggableEventData& thing);
    void HandleDrag(ZoneEventData&, DraggableEventData& thing);
    void HandleExit(ZoneEventData&, DraggableEventData& thing);

    struct Tracked {
        Ref<Draggable> thing;
        float x;
    };
    std::vector<Tracked> _tracked;
};

/// Puts a container that is received right under the socket: its own socket below this one.
class SocketLiquidItemOffset : public Behaviour {
public:
    void OnStart() override;

private:
    void HandleReceived(SocketBase* socket, SocketHandlerBase* item);
};

/// What its socket receives goes with a puff: it shrinks and grows dark. Whoever takes it away does the rest.
class BeforeDestroyHandler : public Behaviour, public IComeToRest {
public:
    float scaleTime = 0.2f;
    /// The puff, a template.
    Ref<GameObject> psGo;

    void OnStart() override;
    void ComeToRest() override;

private:
    void HandleReceived(SocketBase*, SocketHandlerBase* item);
    void Darken();
    void HandleRespawned(Draggable* thing);
    void StopAndDeleteParticleSystem(Ref<ParticleSystem> puff);
    /// Gives a thing that comes back its looks again.
    void Restore(const Draggable* thing);

    struct Look {
        Ref<SpriteRenderer> renderer;
        Color color;
    };
    Ref<Draggable> _draggable;
    Tween _tweener;
    std::vector<Look> _looks;  // of all that have grown dark
};

}  // namespace Framework::Custom
