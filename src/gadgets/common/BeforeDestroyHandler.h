#pragma once

#include "engine/graphics/SpriteRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "touch/sockets/SocketBase.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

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
