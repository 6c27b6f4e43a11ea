#include "gadgets/toys/ShampooReceiver.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void ShampooReceiver::OnStart() {
    for (const Ref<Socket>& socket : Live(interruptingSockets))
        socket->onReceivedHandlerBase.Add(this, &ShampooReceiver::Interrupt);
    if (!shapeCollider) shapeCollider = GetComponent<PolygonCollider2D>();
}

bool ShampooReceiver::IsCovered() const {
    return std::ranges::any_of(interruptingSockets,
                               [](const Ref<Socket>& socket) { return socket && socket->GetCount() > 0; });
}

bool ShampooReceiver::CanApplyShampoo() {
    return !IsCovered() && (!receivingSocket || receivingSocket->GetCount() == 0);
}

void ShampooReceiver::PlayShampooParticles(ParticleSystemEntity* particleSystemEntity) {
    const Ref<ParticleSystemEntity>& foam = shampooHandler.particleEntity;
    if (!foam || foam->IsPlaying() || IsCovered()) return;
    foam->SetEmissionAndShapeModules();
    if (!spriteRenderer || !spriteRenderer->GetSprite())
        return Debug::LogWarning(
            GetType().fullName + " null sprite for shampoo shape. PS will not be played!" + GetName(), this);
    if (particleSystemEntity) shampooHandler.particleEntity = particleSystemEntity;
    const Vector3 place = shapeCollider ? shapeCollider->GetTransform().GetPosition() : Vector3();
    shampooHandler.PlayParticle(shapeCollider.Get(), &place);
    CallAnew(&ShampooReceiver::StopShampooParticlesInvoke, SHAMPOO_PS_DURATION);
}

void ShampooReceiver::StopShampooParticles(bool instant) { shampooHandler.StopParticle(instant, this); }

void ShampooReceiver::Interrupt(SocketBase*, SocketHandlerBase*) {
    CancelCalls(&ShampooReceiver::StopShampooParticlesInvoke);
    StopShampooParticles(true);
}

}  // namespace Framework::Custom
