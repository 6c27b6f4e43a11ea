#pragma once

#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/toys/IShampooInteractor.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// A bottle that tilts over what it can wash, and lets that foam.
class Shampoo : public Behaviour, public IComeToRest {
public:
    Event<> onAnimationStart, onAnimationEnd, onShampooAdded;

    /// Otherwise the foam starts without a tilt.
    bool rotate = true;
    float rotationDuration = 0.3f;
    float rotationAngle = 45;
    /// Seconds that it stays tilted.
    float rotatedCooldown = 1;
    /// The foam that it brings along. Without it things have their own.
    Ref<ParticleSystemEntity> particleSystemEntity;
    /// Over which kinds of sockets it tilts.
    std::vector<Ref<SocketTag>> socketTags;
    FrameworkEvent animationStart, animationEnd, shampooAdded;

    void OnStart() override;
    void ComeToRest() override { RotateBack(); }

protected:
    virtual void StartControllerParticles();
    virtual bool Handler_onShouldBeReceivedBySocket(Socket* socket, const ZoneEventData*, const DraggableEventData*);
    virtual void Handler_onOverSocketEnter(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);
    virtual void Handler_onOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);

private:
    bool IsWashPlace(const SocketBase* socket) const;
    void Draggable_onPointerUp(UpInputData) { PutUpright(); }
    void Rotate(float direction);
    void Rotated();
    void PutUpright();
    void RotateBack();
    Transform* GetLook() const { return GetTransform().GetChildCount() ? GetTransform().GetChild(0) : nullptr; }

    Ref<Component> _washed;  // what is beside the socket: an `IShampooInteractor`
    Tween _tilt;
};

}  // namespace Framework::Custom
