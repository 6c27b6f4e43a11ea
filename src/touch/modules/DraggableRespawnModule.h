#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/core/RComponent.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core {
class IHoldGameObject;
namespace Sockets {
class Socket;
class SocketBase;
class SocketHandlerBase;
}  // namespace Sockets
}  // namespace Framework::Core

namespace Framework::Core::DraggableModules {

/// Brings a destroyed thing back to the holder that it belongs to, or to another one that may have it. While none has
/// room it waits for one that gives something up.
class DraggableRespawnModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    /// The thing is back: in the holder where it still was, or in one that has just taken it.
    Event<> OnRespawnInCurrentParent, OnRespawnInOriginalParent, OnRespawnInAlternateParent;

    /// With force at once, otherwise after the thing's interval.
    void StartRespawnProcess(bool force);
    void StopRespawnProcess();
    void ToggleRespawnListeners(bool add);

private:
    Routine WaitAndRespawn(float seconds);
    void TryToRespawn();
    bool TryAlternateParents();
    void StopWaiting();
    Component* Resolve(RComponent& reference) const;
    template <class T>
    T* Resolve(RComponent& reference) const;

    RoutineHandle _waiting;
};

}  // namespace Framework::Core::DraggableModules
