#pragma once

#include "gadgets/common/ShapedParticleSystemPlayer.h"
#include "gadgets/toys/IShampooInteractor.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Foams for a while in the shape of an area, which need not be switched on. What is put on top of it ends the foam.
class ShampooReceiver : public Behaviour, public IShampooInteractor {
public:
    static constexpr float SHAMPOO_PS_DURATION = 10;  // seconds

    ShapedParticleSystemPlayer shampooHandler;
    /// What foams: only while it shows a picture.
    Ref<SpriteRenderer> spriteRenderer;
    /// Where a bottle may be set down. Optional.
    Ref<Socket> receivingSocket;
    std::vector<Ref<Socket>> interruptingSockets;
    /// The one on its own object unless another is given.
    Ref<PolygonCollider2D> shapeCollider;

    bool CanApplyShampoo() override;
    void PlayShampooParticles(ParticleSystemEntity* particleSystemEntity) override;
    void StopShampooParticles(bool instant) override;
    void CancelStopShampooParticles() override { shampooHandler.CancelStopParticle(); }

    void OnStart() override;

private:
    bool IsCovered() const;
    void Interrupt(SocketBase*, SocketHandlerBase*);
    void StopShampooParticlesInvoke() { StopShampooParticles(false); }
};

}  // namespace Framework::Custom
