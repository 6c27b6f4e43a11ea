#include "gadgets/toys/Shampoo.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

/// What foams beside a socket, or none.
static IShampooInteractor* FindBeside(const SocketBase& socket) {
    const Transform* parent = socket.GetTransform().GetParent();
    return parent ? parent->GetComponentInChildren<IShampooInteractor>() : nullptr;
}

void Shampoo::OnStart() {
    if (auto* handler = GetComponent<DraggableSocketHandler>()) {
        handler->onOverSocketEnter.Add(this, &Shampoo::Handler_onOverSocketEnter);
        handler->onOverSocketExit.Add(this, &Shampoo::Handler_onOverSocketExit);
        handler->shouldBeReceivedBySocket.Add(this, &Shampoo::Handler_onShouldBeReceivedBySocket);
    }
    if (auto* bottle = GetComponent<Draggable>()) bottle->onPointerUp.Add(this, &Shampoo::Draggable_onPointerUp);
}

bool Shampoo::Handler_onShouldBeReceivedBySocket(Socket* socket, const ZoneEventData*, const DraggableEventData*) {
    IShampooInteractor* washed = FindBeside(*socket);
    return !washed || washed->CanApplyShampoo();
}

bool Shampoo::IsWashPlace(const SocketBase* socket) const {
    const auto* place = Cast<Socket>(socket);
    return place && place->HasTag(socketTags);
}

void Shampoo::Handler_onOverSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsWashPlace(socket)) return;
    _washed = dynamic_cast<Component*>(FindBeside(*socket));
    if (!rotate) return StartControllerParticles();
    Rotate(socket->GetTransform().GetPosition().x < GetTransform().GetPosition().x ? 1 : -1);
}

void Shampoo::Handler_onOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*) {
    if (!IsWashPlace(socket)) return;
    _washed = nullptr;
    PutUpright();
}

void Shampoo::StartControllerParticles() {
    if (auto* washed = dynamic_cast<IShampooInteractor*>(_washed.Get()))
        washed->PlayShampooParticles(particleSystemEntity.Get());
    onShampooAdded();
    shampooAdded.Invoke();
}

// The tilt ------------------------------------------------------------------------------------------------------------

void Shampoo::Rotate(float direction) {
    CancelCalls(&Shampoo::RotateBack);
    _tilt.Kill();
    if (Transform* look = GetLook()) {
        const float angle = look->GetEulerAngles().z + rotationAngle * direction;
        _tilt = TweenRotation(*look, {0, 0, angle}, rotationDuration).OnComplete(this, &Shampoo::Rotated);
    }
    onAnimationStart();
    animationStart.Invoke();
}

void Shampoo::Rotated() {
    onAnimationEnd();
    animationEnd.Invoke();
    StartControllerParticles();
    CallLater(&Shampoo::RotateBack, rotatedCooldown);
}

void Shampoo::PutUpright() {
    if (rotate) RotateBack();
}

void Shampoo::RotateBack() {
    CancelCalls(&Shampoo::RotateBack);
    _tilt.Kill();
    if (Transform* look = GetLook()) look->SetRotation({});
}

}  // namespace Framework::Custom
