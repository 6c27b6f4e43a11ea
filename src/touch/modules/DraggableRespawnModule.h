#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/core/RComponent.h"
#include "touch/IHoldGameObject.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core::DraggableModules {

/// Brings a destroyed thing back to the holder that it belongs to, or to another one that may have it. While none has
/// room it waits for one that gives something up.
class DraggableRespawnModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    /// With force at once, otherwise after the thing's interval.
    void StartRespawnProcess(bool force);
    void StopRespawnProcess();

private:
    /// Where no holder has room it waits for one.
    void TryToRespawn();
    Routine TryLater(Ref<Draggable> owner, float seconds);
    void StopWaiting();
    bool PutInto(IHoldGameObject* holder);
    bool PutIntoAlternateParent();

    void ToggleRespawnListeners(bool add);
    /// One of the sockets may have room now.
    void RespawnInOriginalSocket();

    RoutineHandle _waiting;
    std::vector<Subscription> _listeners;
};

}  // namespace Framework::Core::DraggableModules
