#pragma once

#include "framework/core/ComeToRest.h"
#include "framework/sound/AudioController.h"
#include "parts/ParticleSystemEntity.h"
#include "parts/modules/ModuleDraggableLookAt.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// Turns the thing's picture towards a socket that it is carried over, if it only hovers there and is never taken: a
/// watering can that tips towards the flower. A sound and particles can go with it.
class DraggableLookAt : public Behaviour, public IComeToRest {
public:
    /// What turns; the first child unless set.
    Ref<Transform> sprites;
    Ref<AudioClip> sound;
    Ref<ParticleSystemEntity> particleEntity;
    float clampMinDegrees = -90, clampMaxDegrees = 90;
    float animateSpeed = 12;

    void ExecuteModules(const Transform& lookTarget);
    void StopModules();

    void OnStart() override;
    void ComeToRest() override { StopModules(); }

protected:
    virtual void ToggleEvents(bool add);
    virtual void DraggableSocketHandler_OnOverSocketDrag(SocketBase* socket, const ZoneEventData*,
                                                         const DraggableEventData*);
    virtual void Draggable_OnOverSocketExit(SocketBase* socket, const ZoneEventData*, const DraggableEventData*);

private:
    bool OnlyHovers(SocketBase* socket);

    Ref<DraggableSocketHandler> _draggableSocketHandler;
    ModuleDraggableLookAt _lookAtModule;
    Ref<AudioController> _audioController;
};

}  // namespace Framework::Custom
